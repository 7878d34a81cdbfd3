/** Thrown anywhere below a route, it becomes the response. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: unknown,
  ) {
    super(typeof body === 'string' ? body : JSON.stringify(body));
  }
}

/** Ends the request with a refusal. A text is sent as `{message}`, the member the app shows. */
export function refuse(status: number, body: string | Record<string, unknown>): never {
  throw new Refusal(status, typeof body === 'string' ? { message: body } : body);
}

/** For the test controls, which refuse every word they do not know. */
export function demandWord(what: string, word: unknown, known: readonly string[]) {
  if (!known.includes(word as string)) refuse(400, `Unknown ${what} "${word}". Known: ${known.join(', ')}.`);
}
