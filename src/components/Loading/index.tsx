/*
 * Wraps the platform's spinner with the theme's primary color and a spoken label.
 */
import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** The loading indicator. */
export function Loading(props: ActivityIndicatorProps) {
  const color = useGlobalStore((state) => state.colors.primary);
  // Props come last, so a caller's color or label wins.
  return <ActivityIndicator color={color} accessibilityLabel="加载中" {...props} />;
}
