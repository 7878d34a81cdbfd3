/*
 * Takes the help centre through a failed first load, a retry that works and a failed refresh. The
 * requests wait in the fake transport until the test answers them, and fake timers control the
 * time between.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useToastStore } from '@/components/Toast';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { HelpCenterScreen } from '.';

it('shows an error instead of an empty help centre when the request fails, and keeps loaded questions', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue();
  const requests = fakeTransport();
  await startCapitalLogin({ token: 'user', expiredAt: 4e9 });
  render(
    <NavigationContainer>
      <HelpCenterScreen />
    </NavigationContainer>,
  );
  // The async variant also lets pending promises run, so even 0 milliseconds moves a request
  // forward.
  const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  const answer = async (status: number, body: unknown) => {
    await pass();
    // Answers the newest waiting request, so each call has to follow the action that sends it.
    await act(async () => requests.pop()?.answer(status, body));
    await pass(300);
  };
  await answer(404, '');
  fireEvent.press(screen.getByText('重新加载'));
  await answer(200, [{ category: '交易', question: '如何撤单？', answer: '' }]);
  fireEvent.press(screen.getByLabelText('刷新'));
  await answer(404, '');
  // The second failure has to leave the list in place and report itself in a toast.
  expect(screen.getByText('如何撤单？')).toBeTruthy();
  expect(useToastStore.getState().toast?.content).toBe('加载失败，请稍后重试');
});
