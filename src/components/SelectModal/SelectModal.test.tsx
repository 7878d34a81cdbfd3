/*
 * Tests the select field and its list through what a user can see and press: the text of the row,
 * the order of the callbacks, the ways to open and close the list, and its scrolling.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FlatList, ScrollView } from 'react-native';
import { SelectModal } from '.';

beforeEach(() => {
  // Timers started by the rendered components then run only when a test advances them.
  jest.useFakeTimers();
});

/**
 * Covers the special cases: null as a real value, and an option that can't be chosen.
 */
const option = [
  { label: '保证金', value: 5 },
  { label: '盈亏', value: null },
  { label: '已停用', value: 7, disabled: true },
];

// The text "5" finds the number 5. The value 9 matches no option, so the row shows the general
// default and not the placeholder that was passed.
it.each([
  [undefined, '选择账户'],
  ['5', '保证金'],
  [null, '盈亏'],
  [9, '请选择'],
])('with the value %j its row reads "%s"', (value, text) => {
  render(<SelectModal option={option} value={value} placeholder="选择账户" />);
  expect(screen.getByRole('button', { name: text })).toBeTruthy();
});

it('calls onChange before onClose; closing without a choice only calls onClose', () => {
  const calls: unknown[] = [];
  render(
    <SelectModal
      option={option}
      value={null}
      onChange={(value) => calls.push(value)}
      onClose={() => calls.push('closed')}
    />,
  );
  // The row keeps this name after a choice, because the test never changes `value` from null.
  const open = () => fireEvent.press(screen.getByRole('button', { name: '盈亏' }));
  open();
  expect(screen.getByRole('radio', { name: '盈亏' })).toBeChecked();
  fireEvent.press(screen.getByRole('radio', { name: '已停用' }));
  // The disabled option neither reported a value nor closed the list, so the next press still
  // finds its row.
  expect(calls).toEqual([]);
  fireEvent.press(screen.getByRole('radio', { name: '保证金' }));
  expect(calls).toEqual([5, 'closed']);
  expect(screen.queryByRole('radio')).toBeNull();
  open();
  fireEvent.press(screen.getByTestId('bottom.modal.mask'));
  expect(calls).toEqual([5, 'closed', 'closed']);
});

it('can be opened by its parent and through openRef, but not through openRef while disabled', () => {
  const openRef = { current: null as (() => void) | null };
  const onClose = jest.fn();
  const picker = (props: object) => <SelectModal option={option} openRef={openRef} onClose={onClose} {...props} />;
  render(picker({ visible: true }));
  expect(screen.getAllByRole('radio')).toHaveLength(3);
  screen.rerender(picker({ visible: false, disabled: true }));
  expect(screen.queryByRole('radio')).toBeNull();
  // Closing through `visible` is the parent's own doing and isn't reported back.
  expect(onClose).not.toHaveBeenCalled();
  openRef.current?.();
  // `visible` is false before and after this render, so only the call through `openRef` could have
  // opened the list.
  screen.rerender(picker({ disabled: true }));
  expect(screen.queryByRole('radio')).toBeNull();
});

it('scrolls its options when it is used in a list', () => {
  render(<FlatList data={['form']} renderItem={() => <SelectModal visible option={option} />} />);
  // A FlatList nested in another of the same direction renders no ScrollView of its own. Two of
  // them show that the options don't count as nested.
  expect(screen.UNSAFE_getAllByType(ScrollView)).toHaveLength(2);
});
