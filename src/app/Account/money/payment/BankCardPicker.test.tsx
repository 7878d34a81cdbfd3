/*
 * Follows the card choice of a form through several reloads of the card list, with the hook alone
 * and no picker on the screen. The steps build on each other: the selection made by the first load
 * is what the later ones try to upset.
 */
import { act, renderHook } from '@testing-library/react-native';
import { InPage } from '@/navigation/InPage';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import type { CapitalAccounts } from '../useCapitalAccounts';
import { useCardChoice } from './BankCardPicker';

/**
 * Enabled and usable for HKD, the currency that the hook is asked for, unless a step says
 * otherwise.
 */
const card = (bankAccountId: string, enabled = true) => ({
  ...{ bankAccountId, enabled, bankName: '启屿银行', bankAccount: `62220${bankAccountId}` },
  availableCurrency: ['HKD'],
});

it('keeps the card that the form shows when the list changes, and has the customer select another when it is disabled', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', refreshToken: 'refresh', expiredAt: 4e9 });
  const capital = { partyId: 'P' } as CapitalAccounts;
  const { result } = renderHook(() => useCardChoice(capital, 'HKD'), { wrapper: InPage });
  // Reloads, answers with the given cards, and returns the selected id together with the message.
  const load = async (...cards: object[]) => {
    await act(async () => void result.current.reload());
    await act(async () => requests.at(-1)?.answer(200, cards));
    await act(settled);
    return [result.current.card?.bankAccountId, result.current.mistake];
  };
  expect(await load(card('1111'), card('2222'))).toEqual(['1111', undefined]);
  // "1111" was selected as the first card and stays so in second place.
  expect(await load(card('2222'), card('1111'))).toEqual(['1111', undefined]);
  // "2222" could be used, but must not replace the lost card unasked.
  expect(await load(card('2222'), card('1111', false))).toEqual([undefined, '原选银行卡已不可用，请重新选择']);
  act(() => result.current.select('2222'));
  expect(result.current).toMatchObject({ card: { bankAccountId: '2222' }, mistake: undefined });

  const before = requests.length;
  await act(() => jest.advanceTimersByTimeAsync(25_000));
  expect(requests).toHaveLength(before); // also without a live channel, since cards seldom change by themselves
});
