import { useEffect, useState } from 'react';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, ApiResult } from '@/services/http/types';
import { useOnFocus } from './useOnFocus';

interface Asked<Answer> {
  /** The question as JSON. */
  key?: string;
  isLoading: boolean;
  result?: ApiResult<Answer>;
  data?: Answer;
}

/**
 * Loads the server's answer to a question (the argument of `call`), whenever the page gets the focus or the question
 * changes. Late responses to earlier questions are ignored. With an undefined question, nothing is loaded.
 */
export function useAnswer<Question, Answer>(call: ApiCall<Question, Answer>, question: Question | undefined) {
  const key = JSON.stringify(question);
  const [load] = useState(() => latestOnly(call));
  const [asked, setAsked] = useState<Asked<Answer>>({ isLoading: false });

  const reload = async (): Promise<void> => {
    if (question === undefined) return setAsked({ isLoading: false }); // the same question later starts again
    setAsked((held) => ({ ...(held.key === key && held), key, isLoading: true }));
    const result = await load(question);
    if (result) setAsked((held) => ({ key, isLoading: false, result, data: result.data ?? held.data }));
  };
  useOnFocus(() => void reload(), key);
  useEffect(() => load.abort, [load]);

  const current = asked.key === key ? asked : undefined;
  return {
    /** The last successful response, kept when a reload fails. */
    data: current?.data,
    /** The latest response, null after a failure. For values that must not be outdated, such as a rate. */
    latest: current?.result?.data,
    isLoading: question !== undefined && (current?.isLoading ?? true),
    /** The latest request, if it failed. */
    failure: current?.result?.data === null && !current.isLoading ? current.result : undefined,
    reload,
  };
}
