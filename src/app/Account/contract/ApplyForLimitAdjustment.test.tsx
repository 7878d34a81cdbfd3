/*
 * Follows one application for a position limit from choosing the instrument to the two requests it
 * sends, with neither the account nor the instrument having a currency. The page is opened with an
 * account as the list gives it, and the answer to the detail request comes only after the first
 * press. That order shows that a missing currency blocks the application until the detail confirms
 * it.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { clearStorage, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { ApplyForLimitAdjustment } from './ApplyForLimitAdjustment';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
/**
 * As seconds, 4e9 lies in the year 2096, so the logins don't expire during the test.
 */
const tokens = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
const account = { partyCode: 'A', partyName: 'trsA', partyId: 'P', accountId: 'I' };

it('applies without a currency if neither account nor instrument have one, but not before the detail is loaded', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin(tokens);
  await startTradeLogin('A', tokens);
  // The page takes over the loaded detail only while its own account is the selected one.
  useAccountStore.getState().selectTradeAccount(account);
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen
          name="ApplyForLimitAdjustment"
          component={ApplyForLimitAdjustment}
          initialParams={{ accountDetail: account }}
        />
        <Stack.Screen name="SearchContent">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text));
    await act(() => jest.advanceTimersByTimeAsync(0));
  };
  // Answers the latest request with that ending. If none was sent, nothing happens here and a
  // later expectation fails instead.
  const answer = (end: string, body: object) =>
    act(async () => requests.findLast(({ path }) => path.endsWith(end))?.answer(200, body));
  // Includes requests for exchange rates, so an unexpected one would break the comparisons below.
  const sent = () => requests.filter(({ path }) => /operation|fx-rate/.test(path)).map(({ body }) => String(body));

  await press('选择');
  const search = navigation.getCurrentRoute()?.params as { onSelect: (instrument: object) => void } | undefined;
  await act(async () => {
    search?.onSelect({ instrumentId: '1.SH', currency: null });
    navigation.goBack();
  });
  fireEvent(screen.getByPlaceholderText('请输入变动额度'), 'change', { nativeEvent: { text: '100' } });
  await press('提交申请');
  // Instrument and amount are filled in, so it is the unanswered detail that holds the application
  // back.
  expect(sent()).toEqual([]);

  await answer('/detail', { ...account, accountCurrency: null });
  await press('提交申请');
  await answer('/preCheck', {});
  // Neither body has a `currency`, as JSON leaves out undefined fields. The check goes first, and
  // the application follows once it is answered.
  const terms = { partyId: 'P', accountId: 'I', limit: 100, instrumentId: '1.SH' };
  expect(sent().map((body) => JSON.parse(body))).toEqual([
    { ...terms, operationType: 'SINGLE_INSTRUMENT_LIMIT' },
    { ...terms, ignoreWarning: false },
  ]);
});
