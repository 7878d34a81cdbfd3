import { createTurns } from './turns';
import type { ApiCall, ApiResult } from './types';

/** Hands on only the newest answer of the present login. An overtaken call resolves to null and must change nothing. */
export function latestOnly<Body, Answer>(call: ApiCall<Body, Answer>) {
  const takeTurn = createTurns();
  const load = async (body: Body): Promise<ApiResult<Answer> | null> => {
    const turn = takeTurn();
    const result = await call(body, { signal: turn.signal });
    return turn.isCurrent() ? result : null;
  };
  /** Gives up the call under way, as when its screen closes. */
  load.abort = takeTurn.abort;
  return load;
}
