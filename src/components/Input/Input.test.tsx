/*
 * Sends `Input` the events of a text field and checks what the parent gets, where the caret ends
 * up and in which order focus is handled. The caret test needs a parent that stores the number,
 * since the separators move only when the new value comes back.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { KeyboardAwareScrollFormContext } from '@/components/KeyboardAwareScrollForm';
import { Input } from '.';

const type = (text: string) => fireEvent(screen.getByLabelText('金额'), 'change', { nativeEvent: { text } });

it('reports a number without separators, and the old number after an invalid edit', () => {
  const onChange = jest.fn();
  render(<Input type="number" value="12.5" onChange={onChange} accessibilityLabel="金额" />);
  for (const text of ['1,234,567.55', '12.5.', '1.2.5', '-12.5']) type(text);
  // The second and third edits have two points and bring back the old value; in the last one only
  // the minus is dropped.
  expect(onChange.mock.calls.flat()).toEqual(['1234567.55', '12.5', '12.5', '12.5']);
});

function Amount() {
  const [amount, setAmount] = useState('912345.5');
  return <Input type="number" value={amount} onChange={setAmount} accessibilityLabel="金额" />;
}

it('keeps the caret where the user types, whether the phone reports its position with the edit or after it', () => {
  render(<Amount />);
  const field = () => screen.getByLabelText('金额');
  const edit = (text: string, end: number) =>
    fireEvent(field(), 'change', { nativeEvent: { text, selection: { start: end, end } } });
  // One number is a caret, two are the ends of a selection.
  const report = (end: number, start = end) =>
    fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start, end } } });

  // Both events arrive before the next render. Typing 87 after the 9 of "912,345.5" puts the caret
  // behind three digits, which is position 4 in "98,712,345.5".
  act(() => {
    edit('98712,345.5', 3);
    report(3);
  });
  expect(field().props).toMatchObject({ value: '98,712,345.5', selection: { start: 4, end: 4 } });
  report(4); // the field has taken over the caret: from now on the user moves it
  expect(field().props.selection).toBeUndefined();

  edit('98,7612,345.5', 5);
  // This is the caret of the edited text and not a move by the user, so the position that was set
  // has to stay.
  report(5);
  expect(field().props).toMatchObject({ value: '987,612,345.5', selection: { start: 5, end: 5 } });
  report(2);
  expect(field().props.selection).toBeUndefined();

  edit('9,8887,612,345.5', 16);
  // The end equals the caret of the edit; only the start shows that this is a selection.
  report(16, 0); // everything is selected, to be replaced
  expect(field().props.selection).toBeUndefined();
});

it('reports any other text unchanged', () => {
  const onChange = jest.fn();
  render(<Input onChange={onChange} accessibilityLabel="金额" />);
  type('-1,2.3.a');
  expect(onChange).toHaveBeenCalledWith('-1,2.3.a');
});

it("makes the surrounding form scroll before the screen's onFocus is called", () => {
  const calls: unknown[] = [];
  render(
    <KeyboardAwareScrollFormContext
      value={{
        // Both functions and `onFocus` write to one list, so that their order can be compared.
        setMultilineInputFocused: (focused) => calls.push(focused),
        scrollFocusedFieldIntoView: (options) => calls.push(options),
      }}
    >
      <Input accessibilityLabel="金额" onFocus={() => calls.push('focus')} />
    </KeyboardAwareScrollFormContext>,
  );
  fireEvent(screen.getByLabelText('金额'), 'focus', {});
  expect(calls).toEqual([false, { iosInputAccessory: false }, 'focus']);
});
