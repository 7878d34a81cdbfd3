import type { Remover } from './types';

/** One remover for several registrations. */
export const removerOf =
  (removers: readonly (Remover | undefined)[]): Remover =>
  () => {
    for (const remove of removers) remove?.();
  };
