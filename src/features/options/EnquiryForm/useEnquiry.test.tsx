/*
 * Plays one enquiry from cached structures to the list screen, with session, store and navigation
 * in use and a transport whose answers the test gives by hand. The steps build on one another: a
 * stale choice is refused, a corrected one is sent once, a second page for the same instrument
 * sees it under way, and the answer opens the list.
 */
import { createNavigationContainerRef, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useToastStore } from '@/components/Toast';
import { startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useGlobalStore } from '@/stores/global';
import { type EnquiryInForm, useEnquiry } from './useEnquiry';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
const party = { partyCode: 'A', partyId: 'P', partyName: 'trs' };
/**
 * Set at every render of a `Form`; with two pages on the stack it holds the result of the one that
 * rendered last.
 */
let enquiry: EnquiryInForm;

function Form() {
  enquiry = useEnquiry({ instrumentId: 'X.SH', instrumentName: '砚池' });
  return <Text>{enquiry.pending ? 'sending' : 'idle'}</Text>;
}

it('sends what is on screen, for the account on screen', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  const sent = () => requests.filter(({ path }) => path.endsWith('/createEnquiryOrder'));
  const expiredAt = Math.floor(Date.now() / 1000) + 7200;
  await startCapitalLogin({ token: 'user', expiredAt });
  await startTradeLogin('A', { token: 'account A', expiredAt });
  // The cached structure has the same label as the one that the server sends later, but another
  // id.
  useGlobalStore.getState().setOptionStrategyList([{ value: 'old', label: '100C' }]);
  render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="BuyOrSellScreen" component={Form} />
        <Stack.Screen name="OptionEnquiryListScreen">{() => <Text>the enquiries</Text>}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  // Doesn't wait for the submit itself, which stays pending until the test answers the request.
  const submit = () =>
    act(async () => {
      void enquiry.submit(party);
      await settled();
    });
  act(() => enquiry.change({ strategies: ['old'], terms: ['1M'], notional: '100' }));

  // the server's list arrives late, with other ids
  const list = requests.find(({ path }) => path.endsWith('/strategy-details'));
  await act(async () => list?.answer(200, { payLoad: [{ id: 'new', strategyName: '100C' }] }));
  // Choices are matched by id, so 'old' is gone although its label is still offered.
  expect(enquiry.entries.strategies).toEqual([]);
  await submit();
  expect([sent().length, useToastStore.getState().toast?.content]).toEqual([0, '结构列表已更新，请核对后重新提交']);

  act(() => enquiry.change({ strategies: ['new'] }));
  await submit();
  // A second tap while the first request is pending must not send again: the list expected below
  // has one element.
  await submit();
  expect(screen.getByText('sending')).toBeTruthy();
  expect(sent().map(({ body }) => JSON.parse(String(body)))).toMatchObject([
    { strategyList: [{ id: 'new', name: '100C' }], enquiryParty: { id: 'P', userName: 'trs' } },
  ]);
  // The request must carry the token of the trade account, not that of the user.
  expect(sent()[0]?.headers.Authorization).toBe('Bearer account A');

  // The new page has no pending action of its own, but it has the same instrument and so learns of
  // the request from the first page.
  act(() => navigation.dispatch(StackActions.push('BuyOrSellScreen')));
  expect(enquiry).toMatchObject({ pending: false, isEarlierUnderWay: true });
  act(() => navigation.dispatch(StackActions.pop()));

  await act(async () => sent()[0]?.answer(200, {}));
  // Goes past the 800 ms between the success message and the opening of the list.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(screen.getByText('the enquiries')).toBeTruthy();
});
