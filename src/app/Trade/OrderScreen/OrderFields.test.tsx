/*
 * Runs the order fields with the real form hook, on a fake transport and a quote put on the board
 * by hand. Before each test the latest price is 10 with limits of 9 and 11, and the form has
 * settled on that price.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { LONG_AGO, quoteBoard } from '@/stores/market/quoteBoard';
import type { Instrument } from '@/utils/instrument';
import { OrderFields } from './OrderFields';
import { useOrderForm } from './useOrderForm';

const instrument: Instrument = { instrumentId: 'X.SH', lotSize: 100, minTradingUnit: 100 };

/**
 * Joins the hook and the fields as a screen would. The calculation is fixed, so the maximum stays
 * 1000 whatever is entered, and isOrdering can be switched by a rerender.
 */
function Form({ isOrdering = false }) {
  const form = useOrderForm(instrument, { firstSide: 'Buy', isOrdering });
  const calculation = { buyableQuantity: 1000, availableAmount: 10_000 };
  return <OrderFields {...{ instrument, form, calculation }} isCalculating={false} showsFees={false} />;
}

const quote = { latestPrice: 10, highLimited: 11, lowLimited: 9 };
const shownIn = (field: string) => screen.getByLabelText(field).props.value;
/**
 * Leaves the field focused. A test that needs the check on leaving has to fire the blur itself.
 */
const enter = (field: string, text: string) => {
  fireEvent(screen.getByLabelText(field), 'focus');
  fireEvent.changeText(screen.getByLabelText(field), text);
};

beforeEach(async () => {
  jest.useFakeTimers();
  fakeTransport();
  quoteBoard.putLoaded([{ ...instrument, quote }], LONG_AGO);
  render(<Form />);
  await act(settled);
});

it('corrects a price beyond the daily limit, and shows a hint', () => {
  expect(shownIn('价格')).toBe('10.00');
  enter('价格', '12');
  fireEvent(screen.getByLabelText('价格'), 'blur');
  expect(shownIn('价格')).toBe('11.00');
  expect(screen.getByText('12大于涨停价11，已矫正为涨停价')).toBeTruthy();
  // The corrected price also reaches the estimate: 11.00 × 100, the quantity filled in at the
  // start, is 1,100.00.
  expect(screen.getByText('1,100.00')).toBeTruthy();
});

it('a tap on a fraction of the maximum replaces a quantity that is being typed', () => {
  enter('数量', '700'); // on a phone, the field keeps the focus during the tap
  fireEvent.press(screen.getByLabelText('1/2'));
  // Half of the maximum of 1000 is 500, which is five lots of 100, and at 10.00 each that makes
  // 5,000.00.
  expect(shownIn('数量')).toBe('500');
  expect(screen.getByText('5,000.00')).toBeTruthy();
});

it('fills in the first new price only when no order is running', () => {
  screen.rerender(<Form isOrdering />);
  act(() => quoteBoard.putLoaded([{ ...instrument, quote: { ...quote, latestPrice: 10.5 } }], performance.now()));
  // The new price of 10.5 is already on the board but held back while an order is running. The
  // next rerender, without one, lets it in.
  expect(shownIn('价格')).toBe('10.00');
  screen.rerender(<Form />);
  expect(shownIn('价格')).toBe('10.50');
});
