/*
 * Plays one long visit to the withdrawal page inside a real navigator, with each response given by
 * hand. The steps build on each other: the accounts fail and are reloaded, then the submit button
 * is pressed in one state after another until a payment may begin. The order of answers and
 * presses is the point of the test, so a step can't be moved alone.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { clearStorage, loginFlags, startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { DrawAccountCapital } from '.';

const Stack = createNativeStackNavigator();

it('offers no balances of the last run, and sends nothing while the maximum is unknown or the card unseen', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  loginFlags.set('nowInLoginPage', false);
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  // Takes the latest request for a path, because reloading sends the same one again and the
  // earlier one has already been answered.
  const answer = async (end: string, status: number, body: unknown) => {
    await act(async () => requests.findLast(({ path }) => path.endsWith(end))?.answer(status, body));
    await act(settled);
  };
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text));
    await act(settled);
  };
  const account = { accountId: 'H', partyId: 'P', partyCode: 'C', currency: 'HKD' as const };
  // The stored balance differs from the 500 loaded later, so the text on the screen tells which of
  // them is shown.
  useAccountStore.setState({ capitalAccountList: [{ ...account, accountName: '', balance: 1_000_000 }] });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="DrawAccountCapital" component={DrawAccountCapital} />
      </Stack.Navigator>
      <GlobalCustomAlert />
    </NavigationContainer>,
  );
  await act(settled);

  await answer('/fund/list', 500, {});
  expect(screen.queryByText(/1,000,000/)).toBeNull();
  await press('重新加载');
  await answer('/fund/list', 200, [{ ...account, balance: 500 }]);
  expect(screen.queryByText('重新加载')).toBeNull();
  expect(screen.getByText('500.00 HKD')).toBeTruthy();

  fireEvent(screen.getByTestId('capital.withdraw.input.amount'), 'change', { nativeEvent: { text: '100' } });
  await press('确认提取');
  // The maximum and the cards arrive only after the press. The amount of 100 is within 500, so it
  // isn't what holds the payment back.
  await answer('/max-drawable-balance', 200, { maxWithdrawEstimate: 500 });
  await answer('/bank-account/list', 200, [{ bankAccountId: 'B', enabled: true, availableCurrency: ['HKD'] }]);
  expect(screen.getByText('最新信息已加载，请确认后重新提交')).toBeTruthy(); // there was no card before
  await press('我知道了');
  await press('确认提取');
  expect(screen.getByText('最新信息已加载，请确认后重新提交')).toBeTruthy(); // it has only just appeared
  await press('我知道了');
  await press('刷新');
  // A null estimate leaves the maximum undefined, which must block the payment instead of counting
  // as no limit.
  await answer('/max-drawable-balance', 200, { maxWithdrawEstimate: null, missingFxRate: true });
  await act(() => jest.advanceTimersByTimeAsync(500));
  await press('确认提取');
  expect(screen.getByText('最新信息获取失败，请稍后重试')).toBeTruthy();
  await press('我知道了');
  // Once a payment is let through, this is the request to look for; a count of 0 shows that none
  // of the presses so far got there.
  const passwordChecks = () => requests.filter(({ path }) => path.endsWith('/payPasswordEmpty'));
  expect(passwordChecks()).toHaveLength(0);
  await press('刷新');
  // The maximum now equals the amount, 100 against '100.00', which is still allowed.
  await answer('/max-drawable-balance', 200, { maxWithdrawEstimate: '100.00', missingFxRate: false });
  await press('确认提取');
  expect(passwordChecks()).toHaveLength(1);
});
