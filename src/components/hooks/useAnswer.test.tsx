/*
 * Tests `useAnswer` with responses that the test controls: first their order and failures, then
 * empty lists. Both run inside `InPage`, since the hook loads depending on the page's focus.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import type { ApiResult } from '@/services/http/types';
import { useAnswer } from './useAnswer';

it('shows a response only for its own question, and keeps the last one after a failure', async () => {
  // Holds the resolver of the latest request for each question, so that responses can arrive in
  // any order. A reload replaces the resolver of its question.
  const answers = new Map<string, (result: ApiResult<string>) => void>();
  const ask = (question: string) =>
    new Promise<ApiResult<string>>((resolve) => {
      answers.set(question, resolve);
    });
  const page = renderHook(({ question }: { question?: string }) => useAnswer(ask, question), {
    initialProps: { question: 'HKD' },
    wrapper: InPage,
  });
  // Null data stands for a failed request.
  const answer = (question: string, data: string | null) =>
    act(async () => answers.get(question)?.({ data, success: data !== null, error: data === null }));

  page.rerender({ question: 'USD' });
  await answer('USD', 'rate of USD');
  // HKD was asked first but answers last, when the question is already USD, so it must not replace
  // the rate shown.
  await answer('HKD', 'rate of HKD');
  expect(page.result.current).toMatchObject({ data: 'rate of USD', latest: 'rate of USD', isLoading: false });

  act(() => void page.result.current.reload());
  expect(page.result.current).toMatchObject({ latest: 'rate of USD', isLoading: true });
  await answer('USD', null);
  expect(page.result.current).toMatchObject({ data: 'rate of USD', latest: null, failure: { success: false } });

  // Nothing is left for HKD: its response was dropped, and the data and failure of USD belong to
  // another key.
  page.rerender({ question: 'HKD' });
  expect(page.result.current).toMatchObject({
    data: undefined,
    latest: undefined,
    isLoading: true,
    failure: undefined,
  });
  page.rerender({ question: undefined });
  expect(page.result.current).toMatchObject({ data: undefined, isLoading: false });
});

it('an empty response means that there are no rows, unless some are known', async () => {
  const none = { data: [], isEmpty: true, success: true, error: false };
  const answers: ApiResult<string[]>[] = [
    none,
    { ...none, data: ['card'], isEmpty: false },
    none,
    { ...none, isEmpty: false },
  ];
  const ask = async () => answers.shift() ?? none;
  const page = renderHook(() => useAnswer(ask, 'cards'), { wrapper: InPage });
  const shown = [];
  // Round 0 only lets the load at mount finish; the other three reload.
  for (let load = 0; load < 4; load += 1) {
    await act(async () => void (load > 0 && (await page.result.current.reload())));
    shown.push([page.result.current.data, page.result.current.latest]);
  }
  // The third response is empty while a card is known, so it counts as a failure: `data` keeps the
  // card and `latest` is null. The fourth has `isEmpty` false, so its empty list is accepted.
  expect(shown).toEqual([
    [[], []],
    [['card'], ['card']],
    [['card'], null],
    [[], []],
  ]);
});
