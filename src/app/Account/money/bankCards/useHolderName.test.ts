/*
 * Checks that a holder's name which the hook rewrites is sent only after the customer could see
 * the result. A small component state stands in for the form, so the name the hook writes back can
 * be read.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';
import { useHolderName } from './useHolderName';

const READ_MS = 500;
/** In steps, since a test renders only at the end of each. */
const pass = async (milliseconds: number) => {
  for (const step of [0, milliseconds]) await act(() => jest.advanceTimersByTimeAsync(step));
};

it.each([
  ['not yet', ' Lin Ruotong ', undefined, ['LIN RUOTONG']],
  ['not yet', '林若彤', undefined, [undefined, 'LINRUOTONG']],
  ['by the press itself, as in a browser', '林若彤', 0, [undefined, 'LINRUOTONG']],
  ['long before the press', '林 若彤', READ_MS, ['LIN RUOTONG']],
])('sends the name as the customer has seen it: blurred %s, "%s"', async (_, typed, blurredForMs, answers) => {
  jest.useFakeTimers();
  const { result } = renderHook(() => {
    const [name, onChange] = useState('');
    return { name, onChange, ...useHolderName({ name, onChange }) };
  });
  act(() => result.current.onChange(typed));
  if (blurredForMs !== undefined) {
    act(result.current.finish);
    await pass(blurredForMs);
  }
  // Undefined means the press sent nothing and left a note; the name is already rewritten by then,
  // so the second press returns it.
  for (const answer of answers) {
    // Awaited only after the time has passed, since the fake clock doesn't move by itself.
    const press = result.current.confirm();
    await pass(READ_MS);
    expect([await press, result.current.name]).toEqual([answer, answers.at(-1)]);
    expect(Boolean(result.current.note)).toBe(answer === undefined);
  }
});
