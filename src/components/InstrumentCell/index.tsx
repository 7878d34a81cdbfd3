/*
 * Builds the first line itself, with a mark before the name of a halted instrument, and hands it
 * to InstrumentLabel as an element. That one shows an element as it is, so the name needs its own
 * styles here. The id goes in as text, and `isShow` has it split into market tag and code.
 */
import { StyleSheet, Text, View } from 'react-native';
import { InstrumentLabel } from '@/components/InstrumentLabel';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { type Quote, TradingStatus } from '@/utils/instrument';

interface InstrumentCellProps {
  instrumentId?: string;
  /** Shown instead of an unknown name. */
  instrumentName?: string;
  /**
   * Without a quote, or with a status other than halted, the name has no mark.
   */
  quote?: Quote;
}

/** A table cell with an instrument's name, and its status if it is halted. */
export function InstrumentCell({ instrumentId = '', instrumentName, quote }: InstrumentCellProps) {
  const colors = useGlobalStore((state) => state.colors);
  // This name goes before `instrumentName`; an empty one counts as unknown.
  const knownName = useAppStore((state) => state.instrumentMap[instrumentId]);
  const title = (
    <View style={styles.name}>
      {quote?.tradingStatus === TradingStatus.HALTED && (
        <Text style={[styles.halted, { backgroundColor: colors.common600 }]}>停</Text>
      )}
      <Text numberOfLines={1} style={[styles.nameText, { color: colors.text }]}>
        {knownName || instrumentName || '--'}
      </Text>
    </View>
  );
  return (
    <InstrumentLabel isShow item={{ header: { headerTitle: title }, bottom: { bottomTitle: instrumentId || '--' } }} />
  );
}

const styles = StyleSheet.create({
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nameText: { flexShrink: 1, fontSize: 14, lineHeight: 18 },
  halted: { paddingHorizontal: 2, borderRadius: 2, fontSize: 11, lineHeight: 15, color: '#fff' },
});
