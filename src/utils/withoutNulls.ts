type WithoutNulls<Entries> = { [Name in keyof Entries]: Exclude<Entries[Name], null> };

/** Removes the entries that are null, so that default values apply: the back end may send null for a missing value. */
export const withoutNulls = <Entries extends object>(record: Entries): WithoutNulls<Entries> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as WithoutNulls<Entries>;
