import { useState } from 'react';

/**
 * State for the values of a form. Changes are merged into the latest state, because a response may arrive while the
 * user types.
 */
export function useMerged<Values extends object>(initial: Values) {
  const [values, setValues] = useState(initial);
  const merge = (changes: Partial<Values>) => setValues((current) => ({ ...current, ...changes }));
  return [values, merge] as const;
}
