/*
 * Checks how the holder's name is converted when its field loses focus, using the real page in a
 * navigator because it reads its route's parameters.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { AddBank } from './AddBank';

const Stack = createNativeStackNavigator();

it("converts the holder's name to pinyin on blur, but keeps later edits and unknown characters", async () => {
  jest.useFakeTimers();
  fakeTransport();
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="AddBank" component={AddBank} initialParams={{ partyId: 'P' }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  const holder = () => screen.getByTestId('bank.add.input.holder');
  const type = (text: string) => fireEvent(holder(), 'change', { nativeEvent: { text } });

  type('张三');
  fireEvent(holder(), 'blur');
  // Typed before the conversion of "张三" has settled: its late result must not overwrite the new
  // text.
  type('张䶮');
  await act(settled);
  expect(holder().props.value).toBe('张䶮');

  fireEvent(holder(), 'blur');
  await act(settled);
  // Only the known character is replaced; the other one stays and is named in the note under the
  // field.
  expect(holder().props.value).toBe('ZHANG䶮');
  expect(screen.getByText('“䶮”请用英文字母填写')).toBeTruthy();
});
