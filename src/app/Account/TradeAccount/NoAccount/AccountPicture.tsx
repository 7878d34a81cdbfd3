/*
 * Draws a decorative picture from vector shapes in the colours of the current theme, so no image
 * files are needed for light and dark. All coordinates belong to a square of 326 units, which the
 * `viewBox` scales to the size worked out from the window.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Circle, Path, Polygon, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';

/** A picture of an account in front of a rising market. */
export function AccountPicture() {
  const { width } = useWindowDimensions();
  const { primary, background, stockRed } = useGlobalStore((state) => state.colors);
  const isDark = useGlobalStore((state) => state.theme === 'dark');
  // Leaves 64 points of the window's width free and never exceeds 326: a width of 375 gives 311, a
  // width of 430 gives 326.
  const size = Math.min(width - 64, 326);
  // Later shapes cover earlier ones, so their order matters: the panel in the background colour
  // must follow the solid frame, and the bars and the line must follow the panel. Screen readers
  // skip the picture.
  return (
    <View aria-hidden style={[styles.picture, isDark && styles.dimmed]}>
      <Svg width={size} height={size} viewBox="0 0 326 326">
        <Polygon points="36,64 82,40 104,84 60,108" fill={primary} opacity={0.08} />
        <Polygon points="238,30 292,58 268,104 226,82" fill={primary} opacity={0.06} />
        <Polygon points="22,226 66,206 84,262 40,282" fill={primary} opacity={0.06} />
        <Polygon points="252,232 302,214 310,270 266,288" fill={primary} opacity={0.08} />
        <Circle cx={163} cy={163} r={104} fill={primary} opacity={0.07} />
        <Path
          d="M96 92h134a14 14 0 0 1 14 14v114a14 14 0 0 1-14 14H96a14 14 0 0 1-14-14V106a14 14 0 0 1 14-14Z"
          fill={primary}
        />
        <Path d="M98 120h130v98a6 6 0 0 1-6 6H104a6 6 0 0 1-6-6Z" fill={background} />
        <Path
          d="M112 196v-20h14v20ZM138 196v-34h14v34ZM164 196v-26h14v26ZM190 196v-48h14v48Z"
          fill={primary}
          opacity={0.35}
        />
        <Path
          d="M112 164l30-22 26 10 38-26"
          fill="none"
          stroke={stockRed}
          strokeWidth={5}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        <Circle cx={232} cy={226} r={34} fill={background} />
        <Circle cx={232} cy={226} r={28} fill={primary} />
        <Circle cx={232} cy={217} r={9} fill={background} />
        <Path d="M214 242a18 13 0 0 1 36 0Z" fill={background} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ picture: { marginVertical: 16 }, dimmed: { opacity: 0.8 } });
