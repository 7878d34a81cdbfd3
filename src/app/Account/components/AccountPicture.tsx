/*
 * Draws a decorative card picture in the theme's colours, sized by the room that its parent leaves
 * rather than by its content. Each layout reports the height that was really given, and this
 * decides whether the picture is visible.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Circle, Path, Polygon, Rect, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';
import { YEN } from './accountIcons';

/** In the background, left and right of the card. */
const shapes = [
  '18,96 74,64 96,150 40,190',
  '8,214 62,192 84,262 26,288',
  '226,60 284,88 262,178 214,150',
  '240,196 300,214 282,284 222,262',
];

/** Below this height the picture is hidden. */
const SMALLEST = 60;

/** A picture of a card with rising bars and a coin. Fills the space that the texts of the page leave. */
export function AccountPicture() {
  const colors = useGlobalStore((state) => state.colors);
  const { primary } = colors;
  const { height } = useWindowDimensions();
  // Starts as false, so the picture counts as large enough until the first layout has measured it.
  const [isTooSmall, setTooSmall] = useState(false);
  // The height is capped at 36% of the window and at 300: a window 800 high allows 288, while one
  // 900 high would give 324 and so gets 300.
  return (
    <View
      onLayout={({ nativeEvent }) => setTooSmall(nativeEvent.layout.height < SMALLEST)}
      style={[styles.room, { maxHeight: Math.min(300, height * 0.36) }, isTooSmall && styles.hidden]}
    >
      <Svg viewBox="0 0 310 310" width="100%" height="100%" aria-hidden style={StyleSheet.absoluteFill}>
        {shapes.map((points) => (
          <Polygon key={points} points={points} fill={primary} opacity={0.07} />
        ))}
        <Rect x={62} y={70} width={186} height={136} rx={18} fill={primary} opacity={0.18} />
        <Rect x={50} y={88} width={210} height={146} rx={18} fill={primary} />
        <Rect x={72} y={112} width={64} height={10} rx={5} fill="#fff" opacity={0.9} />
        <Rect x={72} y={132} width={40} height={8} rx={4} fill="#fff" opacity={0.5} />
        <Path
          d="M76 212v-20M98 212v-34M120 212v-28M142 212v-48M164 212v-62"
          stroke="#fff"
          strokeWidth={11}
          strokeLinecap="round"
          opacity={0.85}
        />
        <Circle cx={226} cy={214} r={42} fill={colors.background} />
        <Circle cx={226} cy={214} r={35} fill={colors.warning} />
        <Path d={YEN} fill="#fff" transform="translate(172.4 159.5) scale(2.98)" />
      </Svg>
    </View>
  );
}

/**
 * A zero basis with flexGrow takes only leftover space. Hiding by opacity keeps the view in the
 * layout, so it is still measured and can reappear when there is more room.
 */
const styles = StyleSheet.create({ room: { flexGrow: 1, flexBasis: 0 }, hidden: { opacity: 0 } });
