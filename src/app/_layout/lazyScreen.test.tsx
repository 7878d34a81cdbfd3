import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ErrorBoundary } from './ErrorBoundary';
import { lazyScreen } from './lazyScreen';

const Page = () => <Text>the page</Text>;

it('shows a page without any delay when its code is there already', async () => {
  const Screen = lazyScreen(async () => Page);
  await Screen.preload();
  render(<Screen />);
  expect(screen.getByText('the page')).toBeTruthy();
});

it('loads the code again after a failure', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const load = jest.fn(async () => Page).mockRejectedValueOnce(new Error('offline'));
  const Screen = lazyScreen(load);
  render(<Screen />, { wrapper: ErrorBoundary });
  await act(async () => {});
  fireEvent.press(screen.getByText('返回'));
  await act(async () => {});
  expect(screen.getByText('the page')).toBeTruthy();
});
