import { View, type ViewProps } from 'react-native';
import { useInsets } from '@/platform/useInsets';

/** Keeps its content clear of the device's own signs at the top, left and right; the foot belongs to the screen. */
export function Wrapper({ style, ...rest }: ViewProps) {
  const { top, left, right } = useInsets();
  return <View {...rest} style={[{ paddingTop: top, paddingLeft: left, paddingRight: right }, style]} />;
}
