import { useEffect, useState } from 'react';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, ApiResult, QuietRequest } from '@/services/http/types';
import type { ReloadOptions } from '@/stores/realtime/reloads';
import { useReloads } from '@/stores/realtime/useReloads';

interface Answered<Answer> {
  /** The question as JSON. */
  key?: string;
  data?: Answer;
  failure?: ApiResult<Answer>;
}

/**
 * The server's answer to a question (the argument of `call`), kept up to date while the page has the focus. Late responses
 * to earlier questions are ignored. With an undefined question, nothing is loaded.
 */
export function useAnswer<Question, Answer>(
  call: ApiCall<Question, Answer>,
  question: Question | undefined,
  options?: ReloadOptions,
) {
  const key = JSON.stringify(question);
  const [request] = useState(() =>
    latestOnly(({ isQuiet, asked }: QuietRequest & { asked: Question }, turn) => call(asked, { ...turn, isQuiet })),
  );
  const [answered, setAnswered] = useState<Answered<Answer>>({});
  if (question === undefined && answered.key) setAnswered({}); // the same question later starts anew

  const load = async ({ isQuiet }: QuietRequest): Promise<boolean> => {
    const result = question === undefined ? null : await request({ isQuiet, asked: question });
    if (!result) return false;
    const hasRows = answered.key === key && Array.isArray(answered.data) && answered.data.length > 0;
    const answer = result.isEmpty && hasRows ? null : result.data; // rather a fault than the end of all rows
    setAnswered((former) => {
      if (answer !== null) return { key, data: answer };
      const { data, failure } = former.key === key ? former : {};
      return { key, data, failure: isQuiet ? failure : result };
    });
    return answer !== null;
  };
  const { state, freshness, reload } = useReloads(load, { subject: key, isShown: question !== undefined, ...options });
  useEffect(() => request.abort, [request]);

  const current = answered.key === key ? answered : undefined;
  return {
    /** The last successful response, kept when a reload fails. */
    data: current?.data,
    /** The same, but missing after a failure: for what is sent or limits an entry. */
    latest: state === 'failed' ? null : current?.data,
    freshness,
    /** True for the first load, and when the customer has asked for another. */
    isLoading: question !== undefined && state === 'loading',
    /** The failure of such a load, until the next success. */
    failure: current?.failure,
    reload,
  };
}
