/*
 * Checks "load more" in a table whose owner holds only the first rows of a longer list, by
 * rerendering it with more rows as an owner would.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { WideTable } from '.';

const rows = Array.from({ length: 5 }, (_, index) => ({ name: `row ${index}` }));

it('asks its owner for more rows, again until they are there', () => {
  const asked = jest.fn();
  const table = (count: number) => (
    <WideTable
      columns={[{ title: '名称', dataIndex: 'name', width: 90 }]}
      rows={rows.slice(0, count)}
      idOf={({ name }) => name}
      pageSize={2}
      total={5}
      onPageChange={asked}
    />
  );
  const { rerender } = render(table(2));
  const loadMore = () => fireEvent.press(screen.getByText('加载更多'));
  loadMore();
  loadMore();
  rerender(table(4));
  expect(screen.getAllByText(/row/)).toHaveLength(4);
  loadMore();
  rerender(table(5));
  expect(screen.getAllByText(/row/)).toHaveLength(5);
  expect(screen.queryByText('加载更多')).toBeNull();
  // With pages of 2, two shown rows ask for (1 + 1) * 2 = 4, and again for 4 while none have
  // arrived. Four rows ask for 6, although the total is 5: the count is in whole pages.
  expect(asked.mock.calls.flat()).toEqual([4, 4, 6]);
});
