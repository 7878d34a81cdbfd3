/*
 * Renders a row without an id and presses its placeholder.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ResultRow } from './ResultRow';

it.each([undefined, null])('a result whose id is %p shows "--", and can be neither opened nor listed', (none) => {
  const open = jest.fn();
  // The name is filled in because a missing one would show "--" as well, and `getByText` fails on
  // two matches.
  const instrument = { instrumentId: none as never, instrumentName: '新联电子' };
  render(<ResultRow instrument={instrument} keyword="联" onPress={open} />);
  expect(screen.getByText('--')).toBeTruthy();
  expect(screen.queryByLabelText('添加自选')).toBeNull();
  fireEvent.press(screen.getByText('--'));
  expect(open).not.toHaveBeenCalled();
});
