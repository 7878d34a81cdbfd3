import { render, screen } from '@testing-library/react-native';
import { AmountInput } from './TextFields';

it.each([
  ['HKD', 'HKD'],
  [null, 'CNY'],
])('an amount whose currency comes as %j has the unit %s', (currency, unit) => {
  const field = { code: 'margin', name: '保证金', showType: 'numberInputWithSuffix' };
  const callbacks = { onBlur: jest.fn(), onPicture: jest.fn(), waitFor: jest.fn(), goOn: jest.fn() };
  render(
    <AmountInput
      field={{ ...field, allowableValueMap: { suffixCode: 'currency' } }}
      attributes={[{ code: 'currency', name: '币种', showType: 'select', defaultValue: 'CNY' }]}
      value="100"
      values={{ currency }}
      onChange={jest.fn()}
      {...callbacks}
    />,
  );
  expect(screen.getByText(unit)).toBeVisible();
});
