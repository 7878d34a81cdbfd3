import { createTurns } from './turns';
import type { ApiCall, ApiResult } from './types';

/**
 * Only the latest request of the present login gets its response. A superseded call resolves to null and must change
 * nothing.
 */
export function latestOnly<Body, Answer>(call: ApiCall<Body, Answer>) {
  const takeTurn = createTurns();
  const load = async (body: Body): Promise<ApiResult<Answer> | null> => {
    const turn = takeTurn();
    const result = await call(body, { signal: turn.signal });
    return turn.isCurrent() ? result : null;
  };
  /** Aborts the pending request, as when its screen unmounts. */
  load.abort = takeTurn.abort;
  return load;
}
