/*
 * Tests the guard against double requests in useCodes.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useCodes } from './useCodes';

it('requests one code at a time for each contact, even when two taps come before the next render', async () => {
  const { result } = renderHook(useCodes);
  const ask = jest.fn(async (id: string) => ({ id }));
  await act(async () => {
    // All three calls come before a render, so only the ref can stop the second 'a'; the state
    // would still be the old one.
    for (const contact of ['a', 'a', 'b']) void result.current.request(contact, () => ask(`code for ${contact}`));
  });
  expect(ask.mock.calls.flat()).toEqual(['code for a', 'code for b']);
  expect(result.current.codeFor('a')).toMatchObject({ codeId: 'code for a', isRequesting: false });
});
