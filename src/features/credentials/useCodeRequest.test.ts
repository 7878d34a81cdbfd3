/*
 * Tests that a code outlives the form that requested it. Each form has its own useCodes state, so
 * a second form can learn of the code only through the sentCodes store. That store and the used
 * ids last for the whole run, which is why each case has its own contact.
 */
import { act, renderHook } from '@testing-library/react-native';
import { clearStorage } from '@/services/session';
import { countAsUsed } from './sentCodes';
import { useCodeRequest } from './useCodeRequest';
import { useCodes } from './useCodes';

const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));

/** A form for the code of a contact. */
const open = (contact: string) =>
  renderHook(() => {
    const codes = useCodes();
    const ask = async () => ({ id: `code for ${contact}` });
    const request = useCodeRequest(ask, { type: 'BIND', contact, mistake: null, codes });
    return { ...request, codeId: codes.codeFor(contact).codeId };
  });

// The countdown runs from the sending, whatever became of the code: 60 - 10 = 50, but still 60 for
// a used one. At 300 seconds the age is no longer below the five-minute limit.
it.each([
  ['goes on with the code that was sent', 'a', () => pass(10), 'code for a', 50],
  ["doesn't offer one that was used", 'b', async () => countAsUsed('code for b'), '', 60],
  ["doesn't offer that of another login", 'c', () => act(clearStorage), '', 60],
  ["doesn't offer one that has expired", 'd', () => pass(300), '', 0],
])('a form that is opened again %s', async (_, contact, meanwhile, codeId, secondsLeft) => {
  jest.useFakeTimers();
  const first = open(contact);
  await act(async () => first.result.current.requestCode());
  first.unmount();
  await meanwhile();
  expect(open(contact).result.current).toMatchObject({ codeId, canTypeCode: codeId !== '', secondsLeft });
});

it('a form that was opened again during the request gets the code, too', async () => {
  let answer = (_: { id: string }) => {};
  const ask = () =>
    new Promise<{ id: string }>((resolve) => {
      answer = resolve;
    });
  const options = { type: 'BIND', contact: 'e', mistake: null } as const;
  const form = () => renderHook(() => useCodeRequest(ask, { ...options, codes: useCodes() }));
  const first = form();
  // The request reaches `ask` synchronously, so `answer` is set before the form is unmounted.
  act(() => first.result.current.requestCode());
  first.unmount();
  const second = form();
  await act(async () => answer({ id: 'late' }));
  expect(second.result.current.canTypeCode).toBe(true);
});
