import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { PropsWithChildren } from 'react';

const Stack = createNativeStackNavigator();

/** For tests: a page with the focus, around a hook that depends on it. */
export const InPage = ({ children }: PropsWithChildren) => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Page">{() => children}</Stack.Screen>
    </Stack.Navigator>
  </NavigationContainer>
);
