/*
 * Takes the web page screen through a failed load, a retry and a successful load, with a plain
 * view in place of the native web view.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { WebViewScreen } from '.';

// The factory requires View itself because Jest moves this call above the imports. Passing the
// props on lets fireEvent reach the load and error handlers.
jest.mock('react-native-webview', () => {
  const { View } = require('react-native');
  return { WebView: (props: object) => <View testID="page" {...props} /> };
});

it('shows an error when a page fails to load, and reloads it', () => {
  const Stack = createNativeStackNavigator();
  const params = { url: 'https://doc.test/pdf.html', title: '服务协议' };
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="WebView" component={WebViewScreen} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  fireEvent(screen.getByTestId('page'), 'error', { preventDefault: () => {} });
  // Finds the retry button by its visible text; the header's icon has only a label.
  fireEvent.press(screen.getByText('重新加载'));
  expect(screen.queryByText('加载失败')).toBeNull();
  fireEvent(screen.getByTestId('page'), 'load');
  expect(screen.getByLabelText('重新加载')).toBeTruthy(); // the header's button
});
