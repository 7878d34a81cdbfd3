import { useState } from 'react';
import { useMerged } from './useMerged';

/** What is wrong with each field, in the order of the page. */
export type Mistakes<Values> = { [Name in keyof Values]?: string };

/**
 * The values of a form with their mistakes. These are found anew at each render and never stored, so that a verdict can't
 * outlive the balance or the currency that it was about.
 */
export function useForm<Values extends object>(
  initial: Values,
  findMistakes: (values: Readonly<Values>) => Mistakes<Values>,
) {
  const [values, merge] = useMerged(initial);
  const [edited, setEdited] = useState<readonly (keyof Values)[]>([]);
  const mistakes = findMistakes(values);

  /** For the user's own changes. */
  const change = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => [...new Set([...names, ...namesIn(changes)])]);
  };
  /** For values that the page sets by itself. The user has said nothing yet that would be wrong. */
  const preset = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => names.filter((name) => !namesIn(changes).includes(name)));
  };
  return {
    values,
    change,
    preset,
    /** To show under the field; nothing before the user has changed it. */
    mistakeIn: (name: keyof Values) => (edited.includes(name) ? mistakes[name] : undefined),
    /** To tell when the form is sent. */
    firstMistake: Object.values<string | undefined>(mistakes).find(Boolean),
  };
}

const namesIn = <Values extends object>(changes: Partial<Values>) => Object.keys(changes) as (keyof Values)[];
