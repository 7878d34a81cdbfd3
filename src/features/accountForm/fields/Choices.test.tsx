/*
 * Presses the single box of a checkbox list and checks both the tick shown before the press and
 * the list reported after it.
 */
import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Checkbox } from './Choices';
import { fakeForm } from './fakeForm';

// The option's value is the text '1', taken from the map's key. It matches the number 1 in [1, 2],
// so [2] remains; `true` ticks the box, so the press leaves an empty list.
it.each([
  ['nothing', undefined, false, ['1']],
  ['numbers', [1, 2], true, [2]],
  ['a flag in place of a list', true, true, []],
])('a press toggles a box of a list with the value %s', (_, value, isTicked, reported) => {
  const onChange = jest.fn();
  const field = { code: 'funds', name: '资金来源', showType: 'checkbox', allowableValueMap: { 1: '工资收入' } };
  render(<Checkbox {...fakeForm()} field={field} value={value} onChange={onChange} />, {
    wrapper: NavigationContainer,
  });
  const box = screen.getByRole('checkbox');
  expect(box.props.accessibilityState.checked).toBe(isTicked);
  fireEvent.press(box);
  expect(onChange).toHaveBeenCalledWith(reported);
});
