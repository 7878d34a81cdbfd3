import { fireEvent, render, screen } from '@testing-library/react-native';
import { KeyboardAwareScrollFormContext } from '@/components/KeyboardAwareScrollForm';
import { Input } from '.';

const type = (text: string) => fireEvent(screen.getByLabelText('金额'), 'change', { nativeEvent: { text } });

it('reports a number without separators, and the number as it was for an edit it refuses', () => {
  const onChange = jest.fn();
  render(<Input type="number" value="12.5" onChange={onChange} accessibilityLabel="金额" />);
  for (const text of ['1,234,567.55', '12.5.', '1.2.5', '-12.5']) type(text);
  expect(onChange.mock.calls.flat()).toEqual(['1234567.55', '12.5', '12.5', '12.5']);
});

it('reports any other text as it stands', () => {
  const onChange = jest.fn();
  render(<Input onChange={onChange} accessibilityLabel="金额" />);
  type('-1,2.3.a');
  expect(onChange).toHaveBeenCalledWith('-1,2.3.a');
});

it('asks the surrounding form to scroll before it tells the screen of the focus', () => {
  const calls: unknown[] = [];
  render(
    <KeyboardAwareScrollFormContext
      value={{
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
