import { useState } from 'react';
import { useMerged } from './useMerged';

/** What is wrong with each field, in the order of the page. */
export type Mistakes<Values> = { [Name in keyof Values]?: string };

/**
 * The values of a form. Their mistakes are found anew at each render (`check`) and never stored, so that a verdict can't
 * outlive the balance or the currency that it was about.
 */
export function useForm<Values extends object>(initial: Values) {
  const [values, merge] = useMerged(initial);
  const [edited, setEdited] = useState<readonly (keyof Values)[]>([]);

  /** For the user's own changes. */
  const change = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => [...new Set([...names, ...namesIn(changes)])]);
  };
  /** For values that the page sets by itself: the user has said nothing yet that could be wrong. */
  const preset = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => names.filter((name) => !namesIn(changes).includes(name)));
  };
  const check = (mistakes: Mistakes<Values>) => ({
    /** To show under the field; nothing before the user has changed it. */
    mistakeIn: (name: keyof Values) => (edited.includes(name) ? mistakes[name] : undefined),
    /** To tell when the form is sent. */
    firstMistake: Object.values<string | undefined>(mistakes).find(Boolean),
  });
  return { values, change, preset, check };
}

const namesIn = <Values extends object>(changes: Partial<Values>) => Object.keys(changes) as (keyof Values)[];
