/*
 * Presses three links in turn and compares a single log of what they did.
 */
import { StackActions } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Link } from '.';

it('runs its action before it navigates', () => {
  const calls: unknown[] = [];
  // `dispatch` writes to the same array as the `handlePress` callbacks, so the order of entries
  // shows which ran first.
  const navigation = {
    dispatch: (action: unknown) => calls.push(action),
    isFocused: () => true,
  };
  const props = { name: 'TradeLogScreen', params: { from: 'My' }, navigation } as const;
  render(
    <>
      <Link {...props} handlePress={() => calls.push('action')}>
        打开
      </Link>
      <Link {...props} isReplace>
        替换
      </Link>
      <Link handlePress={() => calls.push('only')}>
        <Text>操作</Text>
      </Link>
    </>,
  );
  for (const text of ['打开', '替换', '操作']) fireEvent.press(screen.getByText(text));
  // Three presses give four entries: the first link logs its action and its push, the others one
  // each.
  expect(calls).toEqual([
    'action',
    StackActions.push('TradeLogScreen', { from: 'My' }),
    StackActions.replace('TradeLogScreen', { from: 'My' }),
    'only',
  ]);
});
