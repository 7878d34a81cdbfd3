/*
 * Opens the bank page from the bank field of a form, picks a bank and expects its name back in the
 * field. A real stack navigator holds both screens, so the choice travels through the callback in
 * the page's parameters. The server is replaced by a fake transport, whose latest request the test
 * answers itself.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { BankSelector } from '@/features/accountForm/fields/BankSelector';
import { fakeForm } from '@/features/accountForm/fields/fakeForm';
import type { FormValues } from '@/services/http/api/applications';
import { startCapitalLogin } from '@/services/session';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { BankSelectorScreen } from '.';

const Stack = createNativeStackNavigator();
const field = { code: 'bank', name: '开户银行', showType: 'bankSelector' };

/**
 * Holds the chosen value as the real form would. A change replaces the values, with any others
 * that the field reports beside the bank.
 */
function Form() {
  const [values, setValues] = useState<FormValues>({});
  const onChange = (bank: unknown, others?: FormValues) => setValues({ bank, ...others });
  return <BankSelector {...fakeForm()} field={field} value={values.bank} onChange={onChange} />;
}

it('chooses a bank without an English name in an application', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue(); // about the function in the page's parameters
  const requests = fakeTransport();
  // The session starts before anything is rendered, so the request for the banks has a login. The
  // expiry is in seconds and lies 7200 ahead, so the token counts as current.
  await startCapitalLogin({ token: 'bearer', refreshToken: 'refresh', expiredAt: Date.now() / 1000 + 7200 });
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Form" component={Form} />
        <Stack.Screen name="BankSelector" component={BankSelectorScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  fireEvent.press(screen.getByText('请选择开户银行'));
  // Lets the navigation and the page's first effect run; only then is the request for the banks
  // the last one in the list.
  await act(settled);
  await act(async () => requests.at(-1)?.answer(200, [{ strBankCode: '012', bankSimplifiedName: '海湾银行' }]));
  // The form stays mounted beneath the bank page but is hidden, so the query has to include hidden
  // elements.
  expect(screen.getByText('请选择开户银行', { includeHiddenElements: true })).toBeTruthy(); // nobody has chosen it yet
  fireEvent.press(screen.getByText('海湾银行'));
  await act(settled);
  expect(screen.getByText('海湾银行')).toBeTruthy();
  // The title of the bank page is gone, so the choice has also closed the page.
  expect(screen.queryByText('选择银行')).toBeNull();
});
