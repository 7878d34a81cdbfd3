import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { registerRootComponent } from 'expo';
import { TextInput } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

const Stack = createNativeStackNavigator();

const OnlyPage = () => <TextInput placeholder="空" />;

/**
 * The baseline for the start of the app: an empty page with the libraries that every page needs (React Native,
 * navigator, safe area). Add nothing else here.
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
