/*
 * Runs both cash flow logs against a fake transport, from login to the text on the screen. The
 * clock starts ten seconds before midnight in China, so the same setup serves the tests of remarks
 * and the one of the change of day.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { clearStorage, startCapitalLogin } from '@/services/session';
import { fakeTransport, type SentRequest, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { CapitalFlowLog } from './CapitalFlowLog';
import { TradeFlowLog } from './TradeFlowLog';

const Stack = createNativeStackNavigator();

let requests: SentRequest[];
beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2026-03-05T23:59:50+08:00') });
  requests = fakeTransport();
  await clearStorage();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  useAccountStore.setState({ capitalAccountList: [{ partyId: 'P', partyCode: 'P' }] as never });
});

/**
 * Renders a log as the single page of a navigator and answers its latest request with one flow.
 */
async function open(Log: () => ReactElement, flow: object) {
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Log" component={Log} initialParams={{ accountDetail: { partyId: 'T' } }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // The request has to be out before it can be answered, and the answer needs another round to
  // reach the screen.
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, { page: [{ id: '1', ...flow }], totalCount: 1 }));
  await act(settled);
}

// "AT&T" stays whole because the trade log doesn't split comments. The 0 guards against treating a
// falsy remark as a missing one.
it.each([
  ['capital accounts, after the name of the flow', CapitalFlowLog, '分红&XYZ', 'XYZ'],
  ['a trade account, whole', TradeFlowLog, 'AT&T', 'AT&T'],
  ['capital accounts, also a number', CapitalFlowLog, 20260305, '20260305'],
  ['a trade account, also a number', TradeFlowLog, 0, '0'],
])('shows the remarks of %s', async (_, Log, comment, remark) => {
  await open(Log, { comment });
  expect(screen.getByText(remark)).toBeTruthy();
});

it.each([
  ['capital accounts', CapitalFlowLog],
  ['a trade account', TradeFlowLog],
])('asks for the flows of %s up to the new day after midnight, and keeps those that are there', async (_, Log) => {
  await open(Log, { comment: 'old flow' });
  // From 23:59:50 this leads to 00:00:50 on 6 March.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(JSON.parse(String(requests.at(-1)?.body))).toMatchObject({ dateFrom: '2026-02-27', dateTo: '2026-03-06' });
  // The request after midnight is left unanswered here, so the old flow must still be there beside
  // the new end date.
  expect([screen.queryByText('old flow'), screen.queryByText('2026-03-06')]).not.toContain(null);
});
