/*
 * Tests lazyScreen with a page that is already loaded and with one whose loading fails twice
 * before it works.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { lazyScreen } from './lazyScreen';

const Stack = createNativeStackNavigator();
const Page = () => <Text>the page</Text>;

it('renders a preloaded page immediately', async () => {
  const Screen = lazyScreen(async () => Page);
  await Screen.preload();
  // There is no NavigationContainer here, so the substitute's useNavigation would throw if it were
  // rendered even once.
  render(<Screen />);
  expect(screen.getByText('the page')).toBeTruthy();
});

it('shows a button to retry in place of a page that failed to load', async () => {
  // The name has to match isLoadingFailure. The widget throws other errors while rendering and
  // offers no retry for them.
  const failure = Object.assign(new Error('Loading module a failed'), { name: 'AsyncRequireError' });
  const load = jest.fn(async () => Page);
  load.mockRejectedValueOnce(failure).mockRejectedValueOnce(failure);
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Help" component={lazyScreen(load)} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  for (let attempt = 0; attempt < 2; attempt++) {
    // Lets the rejected load settle, so that the retry button is there to press.
    await act(async () => {});
    fireEvent.press(screen.getByText('重试'));
  }
  await act(async () => {});
  expect(screen.getByText('the page')).toBeTruthy();
});
