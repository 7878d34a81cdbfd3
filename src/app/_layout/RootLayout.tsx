import { NavigationContainer } from '@react-navigation/native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { RootStack } from './RootStack';

export function RootLayout() {
  return (
    <SafeAreaProvider>
      <NavigationContainer>
        <RootStack isLoggedIn />
      </NavigationContainer>
    </SafeAreaProvider>
  );
}
