/*
 * Changes a card's currencies and then its status while the first request is still unanswered, to
 * check that the second change neither overtakes the first nor undoes it. The fake transport keeps
 * each request open until `answer` is called. Both cases share all steps; one also unmounts the
 * card in between.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { InPage } from '@/navigation/InPage';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { changes } from '@/services/http/changes';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { BankCard } from './BankCard';

const before = { bankAccountId: 'C', bankCode: '904', enabled: true, availableCurrency: ['HKD'] } as BankAccountRecord;
const after: BankAccountRecord = { ...before, availableCurrency: ['HKD', 'USD'] };

let requests: SentRequest[];
const sentTo = (end: string) => requests.filter(({ path }) => path.endsWith(end));
/**
 * Answers the latest request with this ending, then lets the work that follows it settle.
 */
const answer = async (end: string, body: unknown) => {
  await act(async () => sentTo(end).at(-1)?.answer(200, body));
  await act(settled);
};
const press = async (name: string, role = 'button') => {
  fireEvent.press(screen.getByRole(role, { name }));
  await act(settled);
};

/** It comes back with the changed currencies when it is loaded again. */
function Card() {
  // Each mount starts with HKD alone, so a reopened page shows the old currencies until a change
  // is reported.
  const [card, setCard] = useState(before);
  useEffect(() => changes.on(() => setCard(after)), []);
  return <BankCard card={card} partyId="P" freshness="loaded" />;
}

it.each([
  ['its dialog is closed', false],
  ['its page is left and opened again', true],
])('makes one change at a time, and loses none when %s', async (_, isPageLeft) => {
  jest.useFakeTimers();
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  const page = render(<Card />, { wrapper: InPage });

  await press('币种');
  await press('美元', 'checkbox');
  await press('确定');
  // The change is already confirmed, so another currency can no longer be ticked.
  await press('人民币', 'checkbox');
  expect(screen.getByRole('checkbox', { name: '人民币' })).not.toBeChecked();
  expect(screen.queryByRole('button', { name: '取消' })).toBeNull(); // it can't be taken back any more
  await press('关闭');
  if (isPageLeft) {
    page.unmount();
    // A mount that ends at once must not make the running update forgotten.
    render(<Card />, { wrapper: InPage }).unmount();
    render(<Card />, { wrapper: InPage });
  }
  await press('币种');
  // While the update is unanswered, neither the currency dialog nor the status switch may open.
  expect(screen.queryByText('修改银行卡币种')).toBeNull();
  await press('状态');
  expect(screen.queryByRole('switch')).toBeNull();
  await answer('/update', [after]);
  await press('状态');
  await press('启用银行卡', 'switch');
  await answer('/list', [after]);
  expect(JSON.parse(String(sentTo('/update')[0]?.body))).toMatchObject({ currencies: ['HKD', 'USD'] });
  // The request for the status carries the currencies too. With the old card it would send HKD
  // alone and take USD away again.
  expect(JSON.parse(String(sentTo('/disable')[0]?.body))).toMatchObject({ availableCurrency: ['HKD', 'USD'] });
});
