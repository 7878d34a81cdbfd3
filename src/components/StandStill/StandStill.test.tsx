/*
 * Takes a form with a field and an open sheet through one press: before it, while it is sending
 * and after it. Each step renders the same form again with other props, so the screen shows what
 * gets through.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Overlay } from '@/components/Overlay';
import { TextField } from '@/components/TextField';
import { StandStill } from '.';

it('keeps what the customer saw at the press, until the press has ended', () => {
  const change = jest.fn();
  const form = ({ amount, isSending = false }: { amount: string; isSending?: boolean }) => (
    <StandStill when={isSending}>
      <TextField value={amount} onChangeText={change} placeholder="金额" />
      <Overlay visible onRequestClose={() => {}}>
        <Text>选择币种</Text>
      </Overlay>
    </StandStill>
  );
  const field = () => screen.getByPlaceholderText('金额');
  render(form({ amount: '100' }));
  expect(screen.queryByText('选择币种')).toBeTruthy();

  screen.rerender(form({ amount: '100', isSending: true }));
  fireEvent.changeText(field(), '900');
  field().props.onChangeText?.('800'); // a password manager, which also fills in what can't be edited
  screen.rerender(form({ amount: '300', isSending: true })); // a late calculation
  expect([change.mock.calls, field().props.value]).toEqual([[], '100']);
  // The sheet still has `visible` set, so it is the standstill around it that hides it.
  expect(screen.queryByText('选择币种')).toBeNull();

  screen.rerender(form({ amount: '300' }));
  // The 300 that came in during the press was held back, not lost: the first render after it shows
  // it.
  expect(field().props.value).toBe('300');
  fireEvent.changeText(field(), '900');
  expect(change).toHaveBeenCalledWith('900');
});
