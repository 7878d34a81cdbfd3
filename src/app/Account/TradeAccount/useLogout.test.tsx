/*
 * Checks a trade account's logout through the real dialog, first when deleting the stored tokens
 * fails and then when it works. The page records what each call of the hook resolves to, so the
 * test can compare that result with the token that is still stored. The second half depends on the
 * first: the account is still logged in and the error dialog is still open.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as SecureStore from 'expo-secure-store';
import { Text } from 'react-native';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { InPage } from '@/navigation/InPage';
import { getTrsToken, startCapitalLogin, startTradeLogin } from '@/services/session';
import { fakeTransport } from '@/services/transport/fakeTransport';
import { useAccountStore } from '@/stores/account';
import { useLogout } from './useLogout';

const outcomes: boolean[] = [];
function Page() {
  const logOut = useLogout();
  return <Text onPress={async () => outcomes.push(await logOut())}>登出</Text>;
}

const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  // Advancing the fake clock inside act lets a dialog open or close, and the promises behind it
  // settle, before the next step.
  await act(() => jest.advanceTimersByTimeAsync(1000));
};

it("shows an error when the tokens can't be deleted, and stays logged in", async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValue();
  fakeTransport();
  const login = { token: 'token', refreshToken: 'refresh', expiredAt: 4e9 };
  await startCapitalLogin(login);
  await startTradeLogin('A', login);
  useAccountStore.getState().selectTradeAccount({ partyCode: 'A' });
  render(
    <InPage>
      <Page />
      <GlobalCustomAlert />
    </InPage>,
  );
  const refusal = jest.spyOn(SecureStore, 'deleteItemAsync').mockRejectedValue(new Error('The store is locked'));
  await press('登出');
  await press('确定');
  expect(screen.getByText('登出操作失败，请稍后再试。')).toBeTruthy();
  // The attempt has already resolved to false while the error dialog is open, because askToLogOut
  // doesn't wait for that dialog.
  expect([outcomes, await getTrsToken('A')]).toEqual([[false], 'token']);

  refusal.mockRestore();
  // This press closes the error dialog; the 确定 after the next 登出 answers the new question.
  await press('确定');
  await press('登出');
  await press('确定');
  expect([outcomes, await getTrsToken('A')]).toEqual([[false, true], '']);
});
