import { useState } from 'react';

/** A form's values. Changes are laid over the latest ones, because a code's id may arrive while the user types. */
export function useMerged<Values extends object>(initial: Values) {
  const [values, setValues] = useState(initial);
  const merge = (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes }));
  return [values, merge] as const;
}
