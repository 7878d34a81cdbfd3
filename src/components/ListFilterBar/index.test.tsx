/*
 * Tests both filter bars through what a user sees and presses, and checks which values reach
 * handleOrderList. The one-row bar must report after a changed choice, the bar with a popup once
 * when the popup closes. Both groups share the items, the mock callback and the press helper;
 * beforeEach clears the recorded calls and sets the clock and the store again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler } from 'react-native';
import type { DateRange } from '@/components/AnimatedCalendar';
import { useAppStore } from '@/stores/app';
import { TimeAndStatusModalSearchContent } from './TimeAndStatusModalSearchContent';
import { TimeAndStatusSearchContent } from './TimeAndStatusSearchContent';
import type { SearchFilterItem } from './types';

const march: DateRange = { startDate: '2025-03-03', endDate: '2025-03-10' };
const items = [
  { type: 'date-range', name: 'dateRange', label: '日期', initialValue: march },
  {
    type: 'status-filter',
    name: 'status',
    label: '订单状态',
    initialValue: 'all',
    options: { all: '全部', New: '已报', Filled: '已成交' },
  },
] as const satisfies SearchFilterItem[];
const instrument = { type: 'instrument-filter', name: 'instrument', label: '标的', initialValue: '' } as const;

const handleOrderList = jest.fn();
const press = (label: string | RegExp) => fireEvent.press(screen.getByLabelText(label));

beforeEach(() => {
  // With the clock fixed in March 2025, the calendar days pressed below don't depend on the day of
  // the run.
  jest.useFakeTimers({ now: new Date('2025-03-20T12:00:00') });
  handleOrderList.mockClear();
  // The bar calls this loader when it has an instrument filter; an empty one leaves the names set
  // here in place.
  useAppStore.setState({ getInstrumentMapHandle: async () => {}, instrumentMap: { '00700.HK': '示例控股' } });
});

describe('the bar in one row', () => {
  it('reports a choice once, with all values, and closes its panel', () => {
    render(<TimeAndStatusSearchContent items={items} handleOrderList={handleOrderList} />);
    press('订单状态：全部');
    press('全部');
    expect(screen.getByLabelText('已报')).toBeTruthy(); // the same choice again doesn't close the panel
    press('已报');
    expect(screen.queryByLabelText('已成交')).toBeNull();
    // Comparing the whole call list also proves that pressing the current choice '全部' reported
    // nothing.
    expect(handleOrderList.mock.calls).toEqual([[{ dateRange: march, status: 'New' }]]);
  });

  it('has its headers also in the modal that covers it, so that one press changes the panel', () => {
    render(<TimeAndStatusSearchContent items={items} handleOrderList={handleOrderList} />);
    press('订单状态：全部');
    // The date header exists twice while a panel is open, in the bar and in the modal; the second
    // match is the modal's.
    const [, inModal] = screen.getAllByText('2025-03-03');
    if (inModal) fireEvent.press(inModal);
    expect(screen.getByLabelText('2025年3月5日')).toBeTruthy();
    expect(screen.queryByLabelText('已报')).toBeNull();
  });

  it('closes its panel at the back key before it leaves the page', () => {
    const listen = jest.spyOn(BackHandler, 'addEventListener');
    render(<TimeAndStatusSearchContent items={items} handleOrderList={handleOrderList} />);
    press('订单状态：全部');
    // Index 1 of the call is the handler. Returning true tells React Native that the back press
    // was handled, so its default action is skipped.
    act(() => expect(listen.mock.lastCall?.[1]()).toBe(true));
    expect(screen.queryByLabelText('已报')).toBeNull();
  });

  it('reports a date range only when it has an end', () => {
    render(<TimeAndStatusSearchContent items={items} handleOrderList={handleOrderList} />);
    fireEvent.press(screen.getByText('2025-03-03'));
    press('2025年3月5日');
    expect(handleOrderList).not.toHaveBeenCalled();
    press('2025年3月7日');
    const dateRange = { startDate: '2025-03-05', endDate: '2025-03-07' };
    expect(handleOrderList.mock.calls).toEqual([[{ dateRange, status: 'all' }]]);
    expect(screen.queryByLabelText('2025年3月7日')).toBeNull();
  });

  it('receives an instrument from the search screen, even late, and keeps the other values', () => {
    const navigation = { dispatch: jest.fn(), isFocused: () => true };
    render(
      <TimeAndStatusSearchContent
        items={[...items, instrument]}
        handleOrderList={handleOrderList}
        navigation={navigation}
      />,
    );
    press('标的：全部标的');
    press('筛选');
    // Takes the callback out of the dispatched navigation action, where the search screen would
    // find it.
    const { onSelect } = navigation.dispatch.mock.calls[0][0].payload.params;
    press('订单状态：全部');
    press('已报');
    // This onSelect dates from before the status changed. That 'New' survives shows that pick
    // builds on the current state, not on the values it was created with.
    act(() => onSelect({ instrumentId: '00700.HK' }));
    expect(screen.getByLabelText('标的：示例控股')).toBeTruthy();
    expect(handleOrderList).toHaveBeenLastCalledWith({ dateRange: march, status: 'New', instrument: '00700.HK' });
  });
});

describe('the bar with a popup', () => {
  const currency = {
    type: 'status-filter',
    name: 'currency',
    label: '币种',
    initialValue: 'all',
    options: { all: '不限', CNY: '人民币' },
  } as const;

  it('reports several choices once, when the popup closes', () => {
    render(<TimeAndStatusModalSearchContent items={[...items, currency]} handleOrderList={handleOrderList} />);
    press('筛选');
    press('已报');
    press('已成交');
    press('人民币');
    expect(handleOrderList).not.toHaveBeenCalled();
    press('关闭弹窗');
    // Three presses end in one report; 'Filled' replaced 'New' because a filter holds one value.
    expect(handleOrderList.mock.calls).toEqual([[{ dateRange: march, status: 'Filled', currency: 'CNY' }]]);
    expect(screen.getByLabelText('筛选，已设置条件')).toBeTruthy();
  });

  it('reports nothing when the choices were undone', () => {
    render(<TimeAndStatusModalSearchContent items={items} handleOrderList={handleOrderList} />);
    press('筛选');
    press('已报');
    press('全部');
    press('关闭弹窗');
    // Going from 'all' to 'New' and back gives the same JSON as the last reported values, so
    // closing reports nothing.
    expect(handleOrderList).not.toHaveBeenCalled();
    expect(screen.getByLabelText('筛选')).toBeTruthy();
  });
});
