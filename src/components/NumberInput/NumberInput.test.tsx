/*
 * Types a text into a NumberInput, leaves the field and compares what remains. Years holds the
 * state, so what onChange reports comes back as the value.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { NumberInput, type NumberInputProps } from '.';

function Years(limits: Pick<NumberInputProps, 'allowDecimal' | 'min' | 'max'>) {
  const [value, setValue] = useState('');
  return <NumberInput value={value} onChange={setValue} accessibilityLabel="年限" {...limits} />;
}

const years = { allowDecimal: false };

// A row holds the typed text, the limits and the text left. '5' with a minimum of 10 passes the
// change and is raised on blur; '25' over 20 is cut while typing.
it.each([
  ['07', years, '7'],
  ['１2a3', years, '123'],
  ['1.5', years, '1'],
  ['00.5', {}, '0.5'],
  ['1.2.345', {}, '1.2345'],
  ['', {}, ''],
  ['5', { min: '10' }, '10'],
  ['25', { min: '10', max: '20' }, '20'],
])('"%s" (%j) is left as "%s"', (typed, limits, left) => {
  render(<Years {...limits} />);
  const field = () => screen.getByLabelText('年限');
  fireEvent(field(), 'change', { nativeEvent: { text: typed } });
  fireEvent(field(), 'blur', {});
  expect(field()).toHaveProp('value', left);
});
