/*
 * Renders the position list from a hand-filled account store and checks the formatted numbers, the
 * hand-over of a position to `onTrade` and the two texts for an empty list. `show` puts the
 * positions into the HKD group, renders the list and reports a width to it. The store outlives a
 * single test, so each test sets the holdings it needs through `show`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import type { OmsPosition } from '@/services/http/api/orders';
import { useAccountStore } from '@/stores/account';
import { PositionList } from './PositionList';

jest.mock('@react-navigation/native', () => ({ useNavigation: () => ({}) }));

const position = (name: string, fields: Partial<OmsPosition>): OmsPosition => ({
  instrumentId: `${name}.HK`,
  instrumentName: `${name} Holdings`,
  partyCode: 'A',
  ...fields,
});

/**
 * The load counts as failed throughout, so `holdingApiReady` alone decides between the two texts
 * for an empty list.
 */
const load = { state: 'failed', freshness: 'failed', isKnown: true, reload: jest.fn() } as const;

function show(positions: OmsPosition[], onTrade = jest.fn()) {
  const holdingInfo = { HKD: { multiMarketOmsPosition: positions } };
  useAccountStore.setState({ holdingInfo, holdingApiReady: true });
  render(<PositionList load={load} onTrade={onTrade} />);
  // No real layout takes place in a test, so the first view that listens for one is told a width
  // of 600. An empty list may have no such view.
  const measured = screen.UNSAFE_queryAllByType(View).find(({ props }) => props.onLayout);
  if (measured) fireEvent(measured, 'layout', { nativeEvent: { layout: { width: 600 } } });
}

// Each case has a name, the fields of the position and the texts expected, where a repeated text
// must appear at least that often.
it.each<[string, Partial<OmsPosition>, string[]]>([
  ['a gain', { unRealizedPL: 12.345, profitLossRatio: 0.05, dilutedCosts: 3 }, ['+12.35', '+5.00%', '3.0000']],
  ['a loss', { unRealizedPL: '-1200', profitLossRatio: '-0.0123', dilutedCosts: 3 }, ['-1,200.00', '-1.23%']],
  ['neither', { unRealizedPL: 0, profitLossRatio: 0 }, ['+0.00', '+0.00%']],
  // These values are unknown, so 0 would be wrong.
  ['nothing known', {}, Array(6).fill('--')],
  ['costs paid for by earlier gains', { unRealizedPL: 9, profitLossRatio: 0.3, dilutedCosts: -1 }, ['+9.00', '--']],
])('shows %s as it is', (_, fields, texts) => {
  show([position('X', fields)]);
  // The set looks up each text once, and the count covers repeats: for six '--' at least six must
  // be on the screen.
  for (const text of new Set(texts)) {
    expect(screen.getAllByText(text).length).toBeGreaterThanOrEqual(texts.filter((one) => one === text).length);
  }
});

it('passes on a position with the currency of its market', () => {
  const onTrade = jest.fn();
  show([position('X', {}), position('Y', { quantity: 300 })], onTrade);
  fireEvent.press(screen.getByText('Y Holdings'));
  // `getByText` throws on several matches, so this also demands that just one sell button is
  // present although two positions are listed.
  fireEvent.press(screen.getByText('卖出'));
  const record = { instrumentId: 'Y.HK', quantity: 300, currency: 'HKD' };
  expect(onTrade).toHaveBeenCalledWith(expect.objectContaining(record), 'Sell');
});

it('distinguishes a failed load from an account without positions', () => {
  show([]);
  expect(screen.getByText('暂无持仓~')).toBeTruthy();
  // The list is still mounted, so the change of the store has to run inside `act` for the new text
  // to be rendered before the check.
  act(() => void useAccountStore.setState({ holdingApiReady: false }));
  expect(screen.getByText('加载失败')).toBeTruthy();
});
