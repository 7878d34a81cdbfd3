import { sessionNumber } from '@/services/session';
import type { ApiCall, ApiResult } from './types';

/** Hands on only the newest answer of the present login. An overtaken call resolves to null and must change nothing. */
export function latestOnly<Body, Answer>(call: ApiCall<Body, Answer>) {
  let newest: AbortController | undefined;
  const load = async (body: Body): Promise<ApiResult<Answer> | null> => {
    newest?.abort();
    const mine = new AbortController();
    newest = mine;
    const session = sessionNumber(); // another number after each login and logout
    const result = await call(body, { signal: mine.signal });
    return mine === newest && session === sessionNumber() ? result : null;
  };
  /** Gives up the call under way, as when its screen closes. */
  load.abort = () => {
    newest?.abort();
    newest = undefined;
  };
  return load;
}
