import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { registerRootComponent } from 'expo';
import { TextInput } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

const Stack = createNativeStackNavigator();

const OnlyPage = () => <TextInput placeholder="空" />;

/**
 * The least that a page costs with the libraries that every page of the app needs: React Native, the navigator and the
 * safe area. What the app takes beyond this is its own doing. Nothing else belongs in here.
 */
const EmptyApp = () => (
  <SafeAreaProvider initialMetrics={initialWindowMetrics}>
    <NavigationContainer documentTitle={{ enabled: false }}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="OnlyPage" component={OnlyPage} />
      </Stack.Navigator>
    </NavigationContainer>
  </SafeAreaProvider>
);

registerRootComponent(EmptyApp);
