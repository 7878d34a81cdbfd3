/** Thrown by any function below a route; becomes the error response. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: unknown,
  ) {
    super(typeof body === 'string' ? body : JSON.stringify(body));
  }
}

/** Ends the request with an error response. A text is sent as `{message}`, which the app shows. */
export function refuse(status: number, body: string | Record<string, unknown>): never {
  throw new Refusal(status, typeof body === 'string' ? { message: body } : body);
}

/** For the control interface, which refuses unknown values. */
export function demandWord(what: string, word: unknown, known: readonly string[]) {
  if (!known.includes(word as string)) refuse(400, `Unknown ${what} "${word}". Known: ${known.join(', ')}.`);
}
