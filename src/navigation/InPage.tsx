import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { PropsWithChildren } from 'react';

const Stack = createNativeStackNavigator();

/** For tests: a page in front, around a hook that follows the focus of its page. */
export const InPage = ({ children }: PropsWithChildren) => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Page">{() => children}</Stack.Screen>
    </Stack.Navigator>
  </NavigationContainer>
);
