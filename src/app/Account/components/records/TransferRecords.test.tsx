/*
 * Renders the transfer log with a `call` that the tests answer by hand. Each request for records
 * adds an entry to `lists`, which stays open until its `answer` is called, while requests for the
 * reason of a rejection go through the fake transport and land in `requests`. The setup logs in
 * before it renders, so a test begins with the first page still unanswered.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { useToastStore } from '@/components/Toast';
import type { TransferRow } from '@/services/http/api/capital';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { TransferRecords } from './TransferRecords';

const row = (id: string, approvalStatus: TransferRow['approvalStatus']) =>
  ({ id, approvalStatus, transferDate: '2025-03-05', createdAt: '2025-03-05 10:00:00' }) as TransferRow;

let lists: { pageSize: number; answer: (page: TransferRow[] | null, totalCount?: number) => Promise<void> }[];
let requests: SentRequest[];
const call = ({ pageSize }: { pageSize: number }) =>
  new Promise<never>((resolve) => {
    lists.push({
      pageSize,
      // A failure is a resolved result with `error` and null data, not a rejected promise. By
      // default the total equals the rows of the page, which makes the answer a complete list.
      answer: (page, totalCount = page?.length) =>
        act(async () => resolve({ error: !page, success: Boolean(page), data: page && { page, totalCount } } as never)),
    });
  });
const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label));
  await act(settled);
};

beforeEach(async () => {
  jest.useFakeTimers();
  lists = [];
  requests = fakeTransport();
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  const toCard = ({ id }: TransferRow) => ({ title: id, fields: [] });
  const texts = { title: '记录', statusLabel: '状态', emptyText: '暂无记录' };
  render(
    <NavigationContainer>
      <TransferRecords {...texts} call={call} query={{}} toCard={toCard} />
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
});

it('requests all records for a filter, and shows an error instead of an empty list when that fails', async () => {
  const others = Array.from({ length: 19 }, (_, index) => row(`${index}`, 'ABANDON'));
  // These are 20 rows of 45, so records with the wanted status may lie beyond the first page.
  await lists[0]?.answer([row('一', 'REVIEWED'), ...others], 45);
  await press('状态：全部记录');
  await press('待复核');
  // Choosing a status raises the page size, which requests the records again rather than filtering
  // just the 20 loaded ones.
  expect(lists.map(({ pageSize }) => pageSize)).toEqual([20, 10_000]);
  expect(screen.queryByText('一')).toBeNull();
  await lists[1]?.answer(null);
  // A failed load must not look like a customer without records.
  expect(screen.queryByText('暂无记录')).toBeNull();
  fireEvent.press(screen.getByText('重新加载'));
  await lists[2]?.answer([row('一', 'REVIEWED'), row('三', 'TO_BE_REVIEWED')]);
  expect(screen.getByText('三')).toBeTruthy();
});

it("shows why a record was rejected, or that the reason couldn't be loaded", async () => {
  await lists[0]?.answer([row('1', 'ABANDON')]);
  await press('审核不通过，查看原因');
  // A broken connection and a 200 response whose body reports code 500 must end in the same
  // message.
  for (const fail of [() => requests.at(-1)?.fail(), () => requests.at(-1)?.answer(200, { code: 500, data: null })]) {
    // Without this reset, the second round could pass on the message left by the first.
    useToastStore.setState({ toast: null });
    await act(async () => fail());
    expect(useToastStore.getState().toast?.content).toBe('原因加载失败，请稍后重试');
    // Each round leaves a new request open: the first for the second round, the second for the
    // answer after the loop.
    await press('审核不通过，查看原因');
  }
  expect(requests.at(-1)?.body).toBe('["1"]');
  const entry = { processInstance: { businessId: 1 }, process: { comment: '资料不全' } };
  await act(async () => requests.at(-1)?.answer(200, [entry]));
  expect(screen.getByText('资料不全')).toBeTruthy();
});
