import { StyleSheet } from 'react-native';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { type IconName, iconPaths } from './paths';

export type { IconName };

interface IconProps {
  name: IconName;
  size?: number;
  /** By default the theme's text colour. */
  color?: string;
  /** Fills closed shapes such as the star. */
  isFilled?: boolean;
}

/** Hidden from screen readers, since the control around it has the label. */
export function Icon({ name, size = 24, color, isFilled }: IconProps) {
  const textColor = useGlobalStore((state) => state.colors.text);
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" aria-hidden style={styles.icon}>
      <Path
        d={iconPaths[name]}
        fill={isFilled ? (color ?? textColor) : undefined}
        stroke={color ?? textColor}
        strokeWidth={1.7}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}

// keeps its size next to a long text
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
