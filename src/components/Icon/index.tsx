import { StyleSheet } from 'react-native';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { type IconName, iconPaths } from './paths';

export type { IconName };

interface IconProps {
  name: IconName;
  size?: number;
  /** The theme's text colour unless given. */
  color?: string;
  /** For closed shapes such as the star. */
  isFilled?: boolean;
}

/** A decoration: the control around it carries the label for screen readers. */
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

// a long text beside it must not squeeze it
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
