import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { DeviceEventEmitter, Keyboard } from 'react-native';
import { NumberStepper } from '.';

const reports: string[] = [];

function Quantity({ first }: { first: string }) {
  const [value, setValue] = useState(first);
  const change = (next: string) => {
    reports.push(next);
    setValue(next);
  };
  return <NumberStepper label="数量" value={value} onChange={change} min="100" minStep="100" needRoundToStep />;
}

const field = () => screen.getByLabelText('数量');

it('leaves what is being typed alone, and shows the value that counts once the field is left', () => {
  render(<Quantity first="1234500" />);
  expect(field()).toHaveProp('value', '1,234,500');
  fireEvent(field(), 'focus');
  expect(field()).toHaveProp('value', '1234500');
  fireEvent.changeText(field(), '5');
  screen.rerender(<Quantity first="1234500" />); // a new quote renders the form
  expect(field()).toHaveProp('value', '5');
  fireEvent.changeText(field(), '50');
  fireEvent(field(), 'blur');
  expect(field()).toHaveProp('value', '100');
  expect(screen.getByLabelText('减少数量')).toBeDisabled();
  fireEvent.press(screen.getByLabelText('增加数量'));
  expect(field()).toHaveProp('value', '200');
  expect(reports).toEqual(['100', '100', '200']);
});

it('is left when the keyboard goes, unless that was the keyboard of the field before', () => {
  jest.useFakeTimers();
  jest.spyOn(Keyboard, 'dismiss').mockImplementation(() => void fireEvent(field(), 'blur'));
  const hideKeyboard = () => act(() => DeviceEventEmitter.emit('keyboardDidHide', {}));
  render(<Quantity first="300" />);
  fireEvent(field(), 'focus');
  hideKeyboard();
  fireEvent.changeText(field(), '50');
  expect(field()).toHaveProp('value', '50');
  jest.advanceTimersByTime(1000);
  hideKeyboard();
  expect(field()).toHaveProp('value', '100');
  hideKeyboard();
  expect(Keyboard.dismiss).toHaveBeenCalledTimes(1);
});
