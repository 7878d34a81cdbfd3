/*
 * Shows the two linked ticks for a transfer to the margin, and the card that explains them. The
 * ticks live in the caller's form; a press reports the complete new pair, and the row changes when
 * the caller passes it back. The second tick depends on the first, so it is rendered only while
 * the first is set.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Tick } from '@/components/Tick';
import { useGlobalStore } from '@/stores/global';
import { TipsCard } from '../../components/Tips';

interface MarginBlockProps {
  isMargin: boolean;
  isQuotaSynced: boolean;
  /**
   * Gets both ticks because the first resets the second. With both set, pressing the first reports
   * false and false, so no hidden financing request survives. Setting the first again starts with
   * the second cleared.
   */
  onChange: (ticks: { isMargin: boolean; isQuotaSynced: boolean }) => void;
}

/** Chooses whether the money goes to the margin, for accounts that have one of their own. */
export function MarginBlock({ isMargin, isQuotaSynced, onChange }: MarginBlockProps) {
  return (
    <View style={styles.row}>
      <TickRow
        label="转入保证金"
        isSet={isMargin}
        onPress={() => onChange({ isMargin: !isMargin, isQuotaSynced: false })}
      />
      {isMargin && (
        <TickRow
          label="同步发起融资额度申请"
          isSet={isQuotaSynced}
          onPress={() => onChange({ isMargin, isQuotaSynced: !isQuotaSynced })}
        />
      )}
    </View>
  );
}

function TickRow({ label, isSet, onPress }: { label: string; isSet: boolean; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={isSet}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.tick, pressed && styles.pressed]}
    >
      <Tick isSet={isSet} />
      <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

export const MarginTips = () => (
  <TipsCard
    lines={[
      '1. 转入保证金\n若勾选,则该笔入金将计入保证金账户,可根据保证金及账户杠杆比例同步发起或手动发起融资额度申请。用于扩大账户规模。\n若不勾选,则该笔入金将计入盈亏账户,不参与保证金及杠杆比例计算。用于补仓。',
      '2. 同步发起融资额度申请\n若勾选,则申请划转同时将根据账户杠杆倍率同步发起融资额度调增申请。',
    ]}
  />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 12, paddingVertical: 12 },
  tick: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.6 },
  label: { fontSize: 14, lineHeight: 20 },
});
