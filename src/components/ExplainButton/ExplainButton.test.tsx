/*
 * Tests the explanation dialog together with the real alert component, which has to be rendered
 * beside it for the dialog to appear. Only navigation is mocked, so that the swipe back setting
 * can be read from its calls.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { ExplainButton, showExplanation } from '.';

/**
 * Jest moves `jest.mock` above the imports and lets its factory refer to outer variables only if
 * their names begin with `mock`.
 */
const mockNavigation = { setOptions: jest.fn() };
jest.mock('@react-navigation/native', () => ({ useNavigation: () => mockNavigation }));

it('disables the swipe back exactly while the dialog is open', async () => {
  const gesture = () => mockNavigation.setOptions.mock.lastCall[0].gestureEnabled;
  render(
    <>
      <ExplainButton text="审批不通过" title="原因" contentText="凭证不清晰" />
      <GlobalCustomAlert />
    </>,
  );
  fireEvent.press(screen.getByText('审批不通过'));
  expect(screen.getByText('凭证不清晰')).toBeTruthy();
  expect(gesture()).toBe(false);
  // The async `act` waits for the dialog's promise, whose callback enables the swipe back again.
  await act(async () => fireEvent.press(screen.getByText('我知道了')));
  expect(gesture()).toBe(true);
});

it('calls onPress only after its own button, not when another dialog replaces it', async () => {
  const [first, second] = [jest.fn(), jest.fn()];
  render(<GlobalCustomAlert />);
  act(() => showExplanation({ title: '提示', contentText: '一', onPress: first }));
  await act(async () => showExplanation({ title: '提示', contentText: '二', buttonText: '好', onPress: second }));
  await act(async () => fireEvent.press(screen.getByText('好')));
  expect(first).not.toHaveBeenCalled();
  expect(second).toHaveBeenCalledTimes(1);
});
