/*
 * Renders the form with really merged entries but a faked enquiry, to check that a late blur of
 * the size field can't undo a tap on a preset size.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Keyboard } from 'react-native';
import { useMerged } from '@/components/hooks/useMerged';
import { EnquiryForm } from '.';
import { emptyEnquiry } from './enquiry';
import type { EnquiryInForm } from './useEnquiry';

function Form() {
  const [entries, change] = useMerged(emptyEnquiry);
  const strategies = { options: [], state: 'loaded', reload: async () => {} };
  return <EnquiryForm enquiry={{ entries, change, strategies } as unknown as EnquiryInForm} />;
}

it('applies a size from the list at once, also while another is being typed', () => {
  jest.useFakeTimers();
  render(<Form />);
  const size = () => screen.getByLabelText('规模');
  // Kept from before the tap, since the late blur belongs to this field, not to the one mounted in
  // its place.
  const typed = size();
  // on the phone the blur event comes later
  jest.spyOn(Keyboard, 'dismiss').mockImplementation(() => void setTimeout(() => fireEvent(typed, 'blur')));
  fireEvent(typed, 'focus');
  fireEvent.changeText(typed, '60');
  fireEvent.press(screen.getByText('200万'));
  expect(size()).toHaveProp('value', '200');
  act(() => jest.runAllTimers());
  expect(size()).toHaveProp('value', '200');
});
