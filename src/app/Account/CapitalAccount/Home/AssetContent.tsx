/*
 * Shows a currency picture and title, the total below them, and a row of labelled amounts under
 * that. `AssetContent` draws the upper part and hands its `fieldList` unchanged to
 * `BottomContent`, which can also be used alone. The texts arrive ready to show: nothing is added
 * up or formatted here, so the caller has to keep the total and its parts consistent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import type { CurrencyPicture } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';
import { useLabelColor } from '../../components/useLabelColor';

interface AssetContentProps {
  icon: CurrencyPicture;
  title: string;
  /** The total. */
  subTitle: string;
  /**
   * Typed through `BottomContentProps`, so a change to the shape of the row's data reaches this
   * prop as well.
   */
  fieldList: BottomContentProps['data'];
}

/** A total with the amounts that make it up. Unused, and stays: the page has `AssetDisplay`. */
export function AssetContent({ icon, title, subTitle, fieldList }: AssetContentProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <View style={styles.block}>
      <View style={styles.title}>
        <CurrencyIcon picture={icon} height={16} />
        <Text style={[styles.label, { color }]}>{title}</Text>
      </View>
      <FittedText style={[styles.sum, { color }]}>{subTitle}</FittedText>
      <BottomContent data={fieldList} />
    </View>
  );
}

interface BottomContentProps {
  /**
   * The label is also the React key, so two entries of one list must not share a label.
   */
  data: readonly { label: string; value: string }[];
}

/** Amounts in a row, each after its label. */
export function BottomContent({ data }: BottomContentProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  const labelColor = useLabelColor();
  return (
    <View style={styles.figures}>
      {data.map(({ label, value }) => (
        <View key={label} style={styles.figure}>
          <Text style={[styles.label, styles.fixed, { color: labelColor }]}>{label}</Text>
          <FittedText style={[styles.value, { color }]}>{value}</FittedText>
        </View>
      ))}
    </View>
  );
}

/**
 * In a narrow figure the label keeps its width through `fixed`, while `value` may shrink. The
 * figures share the row equally through `flex: 1`, however many there are.
 */
const styles = StyleSheet.create({
  block: { gap: 8 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { fontSize: 13, lineHeight: 18 },
  fixed: { flexShrink: 0 },
  sum: { ...globalFont.numberMedium, fontSize: 20, lineHeight: 26 },
  figures: { flexDirection: 'row', gap: 10 },
  figure: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 6 },
  value: { ...globalFont.numberRegular, flexShrink: 1, fontSize: 14 },
});
