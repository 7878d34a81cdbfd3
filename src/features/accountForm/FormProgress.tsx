/*
 * Draws a bar and a percentage from the same rounded number, so that the two agree, and nothing at
 * all before there is progress.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** The progress bar above the pages of a form. `progress` is from 0 to 1. */
export function FormProgress({ label, progress = 0 }: { label: string; progress?: number }) {
  const colors = useGlobalStore((state) => state.colors);
  // in floating point, 0.14 * 100 is slightly more than 14
  const percent = Math.ceil(Number((progress * 100).toFixed(6)));
  // Rounded up, so 0.001 already shows as 1%, while 0.14 stays 14 and does not become 15. Zero,
  // also when `progress` is left out, hides the bar with its label.
  if (percent <= 0) return null;
  return (
    <View style={styles.progress} role="progressbar" aria-valuenow={percent} aria-label={label}>
      <View style={[styles.track, { backgroundColor: colors.divider }]}>
        <View style={{ width: `${percent}%`, height: '100%', backgroundColor: colors.primary }} />
      </View>
      <Text style={[styles.percent, { color: colors.textSecondary }]}>
        {label}
        {percent}%
      </Text>
    </View>
  );
}

/**
 * The hidden overflow cuts the square-cornered filling to the track's round ends.
 */
const styles = StyleSheet.create({
  progress: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingBottom: 8 },
  track: { flex: 1, height: 4, borderRadius: 2, overflow: 'hidden' },
  percent: { fontSize: 12, lineHeight: 18 },
});
