import { refuse } from '../refusal';

/** The option services tell a refusal in a successful answer. */
export function optionError(error: string): never {
  refuse(200, { error });
}
