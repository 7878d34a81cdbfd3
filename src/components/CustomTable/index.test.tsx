/*
 * Tests the table by the texts it shows: first what stands at its foot for different props, then
 * how the actions of a row open, run and close. The cases spread the same `table` props and
 * override what they need.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { CustomTable, type TableColumn } from '.';

// A press on the last row schedules a scroll; with fake timers it doesn't run by itself in the
// middle of a test.
beforeEach(() => jest.useFakeTimers());

interface Order {
  orderId: string;
  name: string;
}

const columns: TableColumn<Order>[] = [{ title: ['名称', '代码'], dataIndex: 'name' }];
const orders: Order[] = [
  { orderId: '1', name: '示例控股' },
  { orderId: '2', name: '浦江银行' },
];
/**
 * The orders lack the default key field, so without `uniqueKey` their index would be the key, and
 * the open bar would move to another row when one is inserted above.
 */
const table = { columns, data: orders, uniqueKey: 'orderId' };

describe('the foot of the table', () => {
  const onPageChange = jest.fn();
  it.each([
    ['more rows to fetch', { hasMore: true, onPageChange }, ['加载更多']],
    ['while they are fetched', { hasMore: true, onPageChange, loading: true }, ['加载中...']],
    ['nobody to fetch them', { hasMore: true }, []],
    ['a foot of the screen', { hasMore: true, onPageChange, ListFooterComponent: <Text>没有更多</Text> }, ['没有更多']],
    ['no rows', { data: [] }, ['暂无数据']],
    ['no rows yet', { data: [], loading: true, hasMore: true, onPageChange }, []],
    ['no rows, but more to fetch', { data: [], hasMore: true, onPageChange }, ['暂无数据', '加载更多']],
  ])('%s', (_case, props, texts) => {
    render(<CustomTable {...table} {...props} />);
    // Compares the whole list, so an unexpected extra line or a wrong order fails too.
    expect(screen.queryAllByText(/加载|没有更多|暂无数据/).map((element) => element.props.children)).toEqual(texts);
  });
});

describe('the actions of a row', () => {
  const press = (text: string) => fireEvent.press(screen.getByText(text));

  it('are open for one row at a time, which stays open when the data changes', async () => {
    const onPress = jest.fn();
    const actions = {
      actionButtons: [{ label: '详情', onPress }],
      // Makes the row that is added later ignore presses, so pressing it must not close the open
      // bar.
      canSwipeRow: (order: Order) => order.orderId !== '3',
    };
    render(<CustomTable {...table} {...actions} />);
    press('示例控股');
    press('浦江银行');
    screen.rerender(<CustomTable {...table} {...actions} data={[{ orderId: '3', name: '新委托' }, ...orders]} />);
    press('新委托');
    await act(async () => press('详情'));
    // The second order is now the third row, yet its bar is still the open one. `getByText` fails
    // on several matches, so the press on '详情' also proves that just one bar is open.
    expect(onPress.mock.calls).toEqual([[orders[1]]]);
  });

  it('run only once while pending, and close afterwards', async () => {
    // Will hold the resolver of the pending promise, so that the test decides when the action
    // ends.
    let answer = () => {};
    const cancel = jest.fn(() => new Promise<void>((resolve) => (answer = resolve)));
    render(<CustomTable {...table} actionButtons={[{ label: '撤单', onPress: cancel }]} />);
    press('示例控股');
    press('撤单');
    press('撤单');
    // Closes and reopens the bar. The next press on '撤单' must still do nothing, because the
    // pending state belongs to the row.
    press('示例控股');
    press('示例控股');
    press('撤单');
    expect(cancel).toHaveBeenCalledTimes(1);
    // Ending the action inside an async `act` lets the row's follow-up run, which closes the bar,
    // before the check.
    await act(async () => answer());
    expect(screen.queryByText('撤单')).toBeNull();
  });
});
