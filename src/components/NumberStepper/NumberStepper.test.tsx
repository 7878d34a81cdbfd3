/*
 * Tests a NumberStepper whose value is held by a small parent, with a minimum and a step of 100.
 * The first test follows the shown text and the reports through typing, blur and a button; the
 * second follows hiding the keyboard.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { DeviceEventEmitter, Keyboard } from 'react-native';
import { NumberStepper } from '.';

const reports: string[] = [];

/**
 * The prop first only seeds the state, so a rerender with it doesn't reset the value.
 */
function Quantity({ first }: { first: string }) {
  const [value, setValue] = useState(first);
  const change = (next: string) => {
    reports.push(next);
    setValue(next);
  };
  return <NumberStepper label="数量" value={value} onChange={change} min="100" minStep="100" needRoundToStep />;
}

const field = () => screen.getByLabelText('数量');

it('keeps the typed text until the field is blurred, and then shows the valid value', () => {
  render(<Quantity first="1234500" />);
  expect(field()).toHaveProp('value', '1,234,500');
  fireEvent(field(), 'focus');
  expect(field()).toHaveProp('value', '1234500');
  fireEvent.changeText(field(), '5');
  screen.rerender(<Quantity first="1234500" />); // a new quote re-renders the form
  expect(field()).toHaveProp('value', '5');
  fireEvent.changeText(field(), '50');
  fireEvent(field(), 'blur');
  expect(field()).toHaveProp('value', '100');
  expect(screen.getByLabelText('减少数量')).toBeDisabled();
  fireEvent.press(screen.getByLabelText('增加数量'));
  expect(field()).toHaveProp('value', '200');
  // '5' and '50' are each reported as '100', the blur adds nothing because the value is already
  // '100', and the plus button reports '200'.
  expect(reports).toEqual(['100', '100', '200']);
});

it("is blurred when the keyboard is hidden, unless that was the previous field's keyboard", () => {
  jest.useFakeTimers();
  // No real keyboard exists here, so dismissing it is made to blur the field.
  jest.spyOn(Keyboard, 'dismiss').mockImplementation(() => void fireEvent(field(), 'blur'));
  const hideKeyboard = () => act(() => DeviceEventEmitter.emit('keyboardDidHide', {}));
  render(<Quantity first="300" />);
  fireEvent(field(), 'focus');
  // This event comes right after the focus and must be ignored; the one a second later must blur
  // the field. The third finds no focus and must not dismiss again.
  hideKeyboard();
  fireEvent.changeText(field(), '50');
  expect(field()).toHaveProp('value', '50');
  jest.advanceTimersByTime(1000);
  hideKeyboard();
  expect(field()).toHaveProp('value', '100');
  hideKeyboard();
  expect(Keyboard.dismiss).toHaveBeenCalledTimes(1);
});
