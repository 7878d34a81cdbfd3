import { type RouteProp, useRoute as useUntypedRoute } from '@react-navigation/native';
import type { RouteName, Routes } from './routes';

/** The page's own route: `useRoute<'WebView'>().params`. The parameters are a record even when it was opened without. */
export function useRoute<Name extends RouteName>(): { name: Name; params: NonNullable<Routes[Name]> } {
  const { name, params } = useUntypedRoute<RouteProp<Routes, Name>>();
  return { name, params: (params ?? none) as NonNullable<Routes[Name]> };
}

const none = {};
