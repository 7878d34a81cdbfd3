import { useState } from 'react';
import { getFormErrorToastMessage } from '@/utils/formValidation';
import { useMerged } from './useMerged';

/** Validation messages by field, in the order of the page. */
export type Mistakes<Values> = { [Name in keyof Values]?: string };

/**
 * The state of a form. Validation runs at each render (`check`) and its result isn't stored, so that it is never
 * outdated when, for example, the balance changes.
 */
export function useForm<Values extends object>(initial: Values) {
  const [values, merge] = useMerged(initial);
  const [edited, setEdited] = useState<readonly (keyof Values)[]>([]);

  /** For changes by the user. */
  const change = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => [...new Set([...names, ...namesIn(changes)])]);
  };
  /** For values that the page sets itself: no validation message is shown until the user changes them. */
  const preset = (changes: Partial<Values>) => {
    merge(changes);
    setEdited((names) => names.filter((name) => !namesIn(changes).includes(name)));
  };
  const check = (mistakes: Mistakes<Values>) => ({
    /** The message below the field, once the user has changed it. */
    mistakeIn: (name: keyof Values) => (edited.includes(name) ? mistakes[name] : undefined),
    /** The message to show when the user submits the form. */
    firstMistake: getFormErrorToastMessage(mistakes),
  });
  return { values, change, preset, check };
}

const namesIn = <Values extends object>(changes: Partial<Values>) => Object.keys(changes) as (keyof Values)[];
