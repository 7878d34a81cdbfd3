import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAppStore } from '@/stores/app';
import { AccountSafety } from '.';

it('offers to bind only what the profile says is missing', async () => {
  fakeTransport();
  render(
    <NavigationContainer>
      <AccountSafety />
    </NavigationContainer>,
  );
  await act(async () => {});
  expect(screen.queryByText('去绑定')).toBeNull();
  act(() => useAppStore.getState().setUserInfo({ username: 'user', fullMobilePhone: '+8613800138000' }));
  expect(screen.getAllByText('去绑定')).toHaveLength(1); // the address for notices; e-mail logins are off by default
});
