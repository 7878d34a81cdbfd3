import { useEffect, useState } from 'react';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiCall, ApiResult } from '@/services/http/types';
import { useOnFocus } from './useOnFocus';

interface Asked<Answer> {
  /** The question as a text. */
  key?: string;
  isLoading: boolean;
  result?: ApiResult<Answer>;
  data?: Answer;
}

/**
 * What the server answers to a question: asked whenever the page comes to the front and whenever the question becomes
 * another one. An answer shows for its own question only, however late it comes. Undefined asks nothing.
 */
export function useAnswer<Question, Answer>(call: ApiCall<Question, Answer>, question: Question | undefined) {
  const key = JSON.stringify(question);
  const [load] = useState(() => latestOnly(call));
  const [asked, setAsked] = useState<Asked<Answer>>({ isLoading: false });

  const reload = async (): Promise<void> => {
    if (question === undefined) return setAsked({ isLoading: false }); // asked once more, it is a new question
    setAsked((held) => ({ ...(held.key === key && held), key, isLoading: true }));
    const result = await load(question);
    if (result) setAsked((held) => ({ key, isLoading: false, result, data: result.data ?? held.data }));
  };
  useOnFocus(() => void reload(), key);
  useEffect(() => load.abort, [load]);

  const current = asked.key === key ? asked : undefined;
  return {
    /** The last answer that there was: a failed reload leaves it. */
    data: current?.data,
    /** The newest answer, null after a failure: for what must not be used once it is old, such as a rate. */
    latest: current?.result?.data,
    isLoading: question !== undefined && (current?.isLoading ?? true),
    /** The newest request, when it brought nothing. */
    failure: current?.result?.data === null && !current.isLoading ? current.result : undefined,
    reload,
  };
}
