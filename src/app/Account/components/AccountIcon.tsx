import { StyleSheet } from 'react-native';
import { Path, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { type AccountIconName, drawingOf } from './accountIcons';

interface AccountIconProps {
  name: AccountIconName;
  /** The width. */
  size?: number;
  /** By default the theme's text colour. */
  color?: string;
  /** By default the theme's primary colour. */
  accentColor?: string;
}

/** A decorative icon in two colours, without an accessibility label: the control around it has one. */
export function AccountIcon({ name, size = 36, color, accentColor }: AccountIconProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { grid: [width, height] = [36, 36], body, bodyLine, accent, accentLine } = drawingOf(name);
  const pen = { fill: 'none', strokeWidth: width / 18, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;
  const main = color ?? colors.text;
  const second = accentColor ?? colors.primary;
  return (
    <Svg
      width={size}
      height={(size * height) / width}
      viewBox={`0 0 ${width} ${height}`}
      aria-hidden
      style={styles.icon}
    >
      {body && <Path d={body} fill={main} fillRule="evenodd" />}
      {bodyLine && <Path d={bodyLine} stroke={main} {...pen} />}
      {accent && <Path d={accent} fill={second} fillRule="evenodd" />}
      {accentLine && <Path d={accentLine} stroke={second} {...pen} />}
    </Svg>
  );
}

// keeps its width beside a long text
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
