/*
 * Checks how the card handles errors, with a row whose `trim()` throws on null next to a plain
 * text row.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FormCard } from '.';

const Fee = ({ amount }: { amount: string | null }) => <Text>{(amount as string).trim()}</Text>;

it('replaces only the row that fails to render, until it gets other data', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {}); // React reports the error there as well
  const card = (amount: string | null) => (
    <FormCard>
      <Text>金额</Text>
      <Fee amount={amount} />
    </FormCard>
  );
  render(card(null));
  expect(screen.getByText('渲染错误')).toBeTruthy();
  expect(screen.getByText('金额')).toBeTruthy();
  // The new elements differ from the old children, so the boundary of the failed row tries to
  // render it again.
  screen.rerender(card('12.50'));
  expect(screen.getByText('12.50')).toBeTruthy();
});
