import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import type { CapitalAccounts } from '../useCapitalAccounts';
import { useCardChoice } from './BankCardPicker';

const card = (bankAccountId: string, enabled = true) => ({
  ...{ bankAccountId, enabled, bankName: '启屿银行', bankAccount: `62220${bankAccountId}` },
  availableCurrency: ['HKD'],
});

it('keeps the card that the form shows when the list changes, and tells a payment that it was disabled', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  const capital = { partyId: 'P' } as CapitalAccounts;
  const { result } = renderHook(() => useCardChoice({ capital, currency: 'HKD', chosenId: '' }), { wrapper: InPage });
  const load = async (...cards: object[]) => {
    await act(async () => void result.current.reload());
    await act(async () => requests.at(-1)?.answer(200, cards));
    await act(settled);
  };
  await load(card('1111'), card('2222'));
  await load(card('2222'), card('1111'));
  const atPress = result.current;
  expect([atPress.card?.bankAccountId, atPress.findObstacle()]).toEqual(['1111', undefined]);
  await load(card('2222'), card('1111', false));
  expect(atPress.findObstacle()).toBe('启屿银行 (1111)已不可用，请重新选择银行卡');
});
