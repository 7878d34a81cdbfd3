/*
 * Checks the unit that AmountInput shows beside an amount: the value of the currency field, or
 * that field's default when the value is null.
 */
import { render, screen } from '@testing-library/react-native';
import { fakeForm } from './fakeForm';
import { AmountInput } from './TextFields';

it.each([
  ['HKD', 'HKD'],
  [null, 'CNY'],
])('an amount whose currency comes as %j has the unit %s', (currency, unit) => {
  // suffixCode below names the field that holds the unit.
  const field = { code: 'margin', name: '保证金', showType: 'numberInputWithSuffix' };
  render(
    <AmountInput
      {...fakeForm()}
      field={{ ...field, allowableValueMap: { suffixCode: 'currency' } }}
      attributes={[{ code: 'currency', name: '币种', showType: 'select', defaultValue: 'CNY' }]}
      value="100"
      values={{ currency }}
    />,
  );
  expect(screen.getByText(unit)).toBeVisible();
});
