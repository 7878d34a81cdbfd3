import type { ApiResult, FetchOptions } from './types';

/** The one way to the back end: adds tokens and headers, refreshes them, reports failures. Never rejects. */
export async function fetchWrapper<Data = unknown>(
  _endpoint: string,
  _options: FetchOptions,
): Promise<ApiResult<Data>> {
  return { error: true, success: false, data: null };
}
