import { refuse } from '../refusal';

/** The option services report a refusal in a response with status 200. */
export function optionError(error: string): never {
  refuse(200, { error });
}
