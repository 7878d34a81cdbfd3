/*
 * Draws one search result as a pressable label with a watchlist star beside it. The star sits
 * outside the pressable part, so pressing it doesn't open the instrument.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { InstrumentLabel } from '@/components/InstrumentLabel';
import { WatchlistStar } from '@/components/WatchlistStar';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';

interface ResultRowProps {
  instrument: Instrument;
  /** Highlighted in name and code. */
  keyword: string;
  /**
   * Not called for a row without an id, whose label is disabled.
   */
  onPress: () => void;
}

/**
 * An empty id is treated like a missing one: "--" is shown and there is no star. `Boolean` matters
 * there, as a bare '' would be rendered as text outside a `Text`.
 */
export function ResultRow({ instrument: { instrumentId, instrumentName }, keyword, onPress }: ResultRowProps) {
  const borderColor = useGlobalStore((state) => state.colors.border);
  return (
    <View style={[styles.row, { borderColor }]}>
      <Pressable
        accessibilityRole="button"
        android_ripple={{ color: 'rgba(0, 0, 0, 0.1)' }}
        disabled={!instrumentId}
        style={({ pressed }) => [styles.instrument, pressed && styles.pressed]}
        onPress={onPress}
      >
        <InstrumentLabel
          item={{ header: { headerTitle: instrumentName || '--' }, bottom: { bottomTitle: instrumentId || '--' } }}
          highLightText={keyword}
          isShow
        />
      </Pressable>
      {Boolean(instrumentId) && (
        <View style={styles.star}>
          <WatchlistStar instrumentId={instrumentId} asksBeforeRemoval />
        </View>
      )}
    </View>
  );
}

/**
 * `minWidth: 0` lets a long label shrink instead of pushing the star off the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  instrument: { flex: 1, minWidth: 0, minHeight: 58, justifyContent: 'center', paddingLeft: 16 },
  star: { paddingHorizontal: 20, paddingVertical: 16 },
  pressed: { opacity: 0.5 },
});
