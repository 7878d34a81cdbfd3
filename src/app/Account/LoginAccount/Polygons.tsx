/*
 * Draws four faint polygons in the theme's primary colour over the bottom 70% of the container,
 * without catching touches.
 */
import { StyleSheet } from 'react-native';
import { Polygon, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';

const shapes = [
  '0,230 120,170 210,320 60,400 0,380',
  '230,90 330,60 400,150 330,260 240,210',
  '180,330 300,280 390,380 260,480 150,430',
  '40,440 130,420 190,520 90,580 10,530',
];

/** The background picture at the bottom of the page. */
export function Polygons() {
  const color = useGlobalStore((state) => state.colors.primary);
  // "slice" enlarges the 390 by 560 drawing until it covers the box and crops the excess; YMax
  // keeps the bottom edge visible.
  return (
    <Svg viewBox="0 0 390 560" preserveAspectRatio="xMidYMax slice" aria-hidden style={styles.picture}>
      {shapes.map((points) => (
        <Polygon key={points} points={points} fill={color} opacity={0.04} />
      ))}
    </Svg>
  );
}

const styles = StyleSheet.create({
  picture: { position: 'absolute', bottom: 0, width: '100%', height: '70%', pointerEvents: 'none' },
});
