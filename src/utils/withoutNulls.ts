type WithoutNulls<Entries> = { [Name in keyof Entries]: Exclude<Entries[Name], null> };

/** The back end may send null for what it leaves out elsewhere; then defaults hold for both. */
export const withoutNulls = <Entries extends object>(record: Entries): WithoutNulls<Entries> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as WithoutNulls<Entries>;
