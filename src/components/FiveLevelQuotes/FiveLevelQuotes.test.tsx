/*
 * Checks the order book through its accessibility labels, which contain side, level and displayed
 * price, and through the arguments of the press handler.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FiveLevelQuotes } from '.';

/**
 * Throws if no such label exists, so a bare call is already an assertion.
 */
const level = (name: string) => screen.getByLabelText(name);

it('aligns the prices, and passes on the pressed one', () => {
  const press = jest.fn();
  const { rerender } = render(
    <FiveLevelQuotes
      quote={{ instrumentId: '39001.HK', b1Price: 350.2, s3Price: 0, s3Stocks: 0 }}
      handlePress={press}
    />,
  );
  fireEvent.press(level('买1 350.200'));
  fireEvent.press(level('卖3 0.000'));
  fireEvent.press(level('买2 -'));
  expect(press.mock.calls).toEqual([
    ['350.2', true],
    ['0', false],
    ['', true],
  ]);

  // The timestamp stays the same across the next renders, yet a changed price must appear.
  const quote = { instrumentId: '609001.SH', quoteTimestamp: '10:00:00' };
  rerender(<FiveLevelQuotes quote={{ ...quote, b1Price: 8, s1Price: 8.125 }} handlePress={press} />);
  level('买1 8.00');
  level('卖1 8.125');
  rerender(<FiveLevelQuotes quote={{ ...quote, b1Price: 7.9 }} handlePress={press} />); // within the same second
  level('买1 7.90');

  // 82.2 in single precision: both the label and the passed price must be free of the rounding
  // noise.
  rerender(<FiveLevelQuotes quote={{ ...quote, b1Price: 82.19999694824219 }} handlePress={press} />);
  fireEvent.press(level('买1 82.20'));
  expect(press).toHaveBeenLastCalledWith('82.2', true);
});
