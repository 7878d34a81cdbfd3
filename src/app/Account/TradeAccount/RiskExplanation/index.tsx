/*
 * Shows an icon that opens a sheet with the risk statuses of a trade account, each with its colour
 * and its range. The content of the sheet is mounted while the sheet is visible; it loads the
 * account's risk lines, has them turned into bands by riskBands, and draws one row for each band.
 * Loading, failure and success each have their own view.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { ScrollSheet } from '@/components/ScrollSheet';
import { globalFont } from '@/components/styles';
import { getRiskControlLineApi } from '@/services/http/api/accounts';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { type RiskBand, riskBands } from './riskBands';

interface RiskExplanationProps {
  partyCode: Id | undefined;
  isMarginMode: boolean;
  indicator: string | undefined;
}

/** An icon that opens the explanation of the risk statuses. */
export function RiskExplanation(props: RiskExplanationProps) {
  // Also decides whether the content exists. Closing unmounts it, so the next opening starts with
  // a new load of the thresholds.
  const [visible, setVisible] = useState(false);
  const color = useGlobalStore((state) => state.colors.textTertiary);
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="风险状态说明"
        hitSlop={12}
        onPress={() => setVisible(true)}
      >
        <Icon name="exclamation-circle" size={14} color={color} />
      </Pressable>
      <ScrollSheet title="说明" visible={visible} onClose={() => setVisible(false)}>
        {visible && <RiskBands {...props} />}
      </ScrollSheet>
    </>
  );
}

/**
 * Without an indicator the ranges still read as ranges, such as "-- ≤ 60.00%".
 */
function RiskBands({ partyCode = '', isMarginMode, indicator = '--' }: RiskExplanationProps) {
  // not cached: the broker may change the thresholds
  const { data: lines, isLoading, reload } = useAnswer(getRiskControlLineApi, partyCode);
  // Comes first, because there are no lines yet while loading, and the check below would take that
  // for a failure.
  if (isLoading) return <Loading style={styles.wait} />;
  // Covers a failed request as well as an answer that isn't a list, which riskBands couldn't
  // spread and sort.
  if (!Array.isArray(lines)) return <LoadFailed size={0} onRetry={reload} />;
  const bands = riskBands({ lines, isMarginMode, indicator });
  // The index serves as the key because two lines may have the same name; the rows keep no state
  // that could end up at the wrong band.
  return bands.map((band, index) => <Band key={index} band={band} />);
}

/**
 * An absent or empty colour becomes grey. A band without a range, as when its line has no
 * threshold, shows just its name.
 */
function Band({ band: { name, color, range } }: { band: RiskBand }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={styles.band}>
      <View style={[styles.mark, { backgroundColor: color || '#bbb' }]} />
      <View style={styles.texts}>
        <Text style={[styles.name, { color: colors.text }]}>{name}</Text>
        {range && <Text style={[styles.range, globalFont.numberRegular, { color: quietColor }]}>{range}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  wait: { paddingVertical: 40 },
  band: { flexDirection: 'row', gap: 8, paddingVertical: 8 },
  mark: { width: 14, height: 14, marginTop: 4, borderRadius: 3 },
  texts: { flexShrink: 1, gap: 4 },
  name: { fontSize: 14, lineHeight: 22 },
  range: { fontSize: 13, lineHeight: 18 },
});
