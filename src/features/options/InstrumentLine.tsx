/*
 * Shows an underlying by name, market tag and code, filling gaps from the store and the id.
 * `MarketTag` can also stand alone, beside a name drawn elsewhere.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont, marketTagColors } from '@/components/styles';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { splitInstrumentId } from '@/utils/instrument';

/** Name, market and code of an underlying in one line. The id is '' if the server has sent none. */
export function InstrumentLine({ instrumentId, instrumentName }: { instrumentId: string; instrumentName?: string }) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  // Used when no name is passed in. After it comes the id, and '--' when that is empty too.
  const knownName = useAppStore((state) => state.instrumentMap[instrumentId]);
  return (
    <View style={styles.line}>
      <Text numberOfLines={1} style={[styles.name, { color }]}>
        {instrumentName || knownName || instrumentId || '--'}
      </Text>
      <MarketTag instrumentId={instrumentId} />
      <Text style={[styles.code, { color: quietColor }]}>{splitInstrumentId(instrumentId).code || '--'}</Text>
    </View>
  );
}

export function MarketTag({ instrumentId }: { instrumentId: string }) {
  const quietColor = useQuietColor();
  // Upper case, so that 'sh' and 'SH' find the same colour.
  const market = splitInstrumentId(instrumentId).market.toUpperCase();
  // A market without a colour of its own gets the quiet one.
  return <Text style={[styles.market, { color: marketTagColors[market] ?? quietColor }]}>{market}</Text>;
}

/**
 * Within the line only the name may shrink, so a long one is cut while market and code stay whole.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 6 },
  name: { flexShrink: 1, fontSize: 15, lineHeight: 21, fontWeight: '500' },
  market: { ...globalFont.numberRegular, fontSize: 13 },
  code: { ...globalFont.numberRegular, fontSize: 14 },
});
