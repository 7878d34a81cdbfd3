/*
 * Presses an order and its cancel button in the rendered list and checks the request that goes
 * out. It covers the whole path from the table through the row's action to the transport, which is
 * replaced by a fake that records requests.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import type { OmsOrder } from '@/services/http/api/orders';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { WorkingOrders } from './WorkingOrders';

jest.mock('@react-navigation/native', () => ({ useNavigation: () => ({}) }));

it('cancels the pressed order, also before the exchange has numbered it', async () => {
  jest.useFakeTimers();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'token', expiredAt: 4e9 });
  // Both orders have an empty `orderId` and the same account, so `clOrderId` is all that tells
  // them apart. A row id or request built on `orderId` alone would mix them up.
  const entrustedList = ['first', 'second'].map(
    (clOrderId) =>
      ({
        orderId: '',
        clOrderId,
        instrumentName: clOrderId,
        partyCode: 'A',
        accountName: 'a',
        orderStatus: 'New',
      }) as OmsOrder,
  );
  useAccountStore.setState({ entrustedList, entrustedApiReady: true });
  render(<WorkingOrders load={{ state: 'loaded', freshness: 'loaded', isKnown: true, reload: jest.fn() }} />);
  const measured = screen.UNSAFE_queryAllByType(View).find(({ props }) => props.onLayout);
  // Supplies the width that a real layout would report.
  if (measured) fireEvent(measured, 'layout', { nativeEvent: { layout: { width: 600 } } });
  fireEvent.press(screen.getByText('second'));
  fireEvent.press(screen.getByText('撤单'));
  await act(settled);
  // The arrays must also agree in length, so a second request, such as one for the first order,
  // would fail the test.
  expect(requests.map(({ body }) => JSON.parse(String(body)))).toMatchObject([{ orderId: '', clOrderId: 'second' }]);
});
