import { View, type ViewProps } from 'react-native';
import { useInsets } from '@/platform/useInsets';

/** Applies the safe-area insets at the top, left and right; the bottom one is left to the screen. */
export function Wrapper({ style, ...rest }: ViewProps) {
  const { top, left, right } = useInsets();
  return <View {...rest} style={[{ paddingTop: top, paddingLeft: left, paddingRight: right }, style]} />;
}
