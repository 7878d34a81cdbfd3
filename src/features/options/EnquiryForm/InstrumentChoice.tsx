/*
 * Lets the customer pick up to `MAX_INSTRUMENTS` underlyings and shows the chosen ones with live
 * prices. The selection lives in the parent: it comes in as `chosen`, and adding or removing
 * passes a new array to `onChange`. There are two ways in: the search screen, which gets `add` as
 * its callback, and chips from the search history, which go through `press`. Both check the limit
 * before `add` is reached; `add` itself only keeps out duplicates.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type FoundInstrument, useSearchHistory } from '@/components/hooks/useSearchHistory';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { goToStockSearchScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { QuotePause, useLiveQuotes } from '@/stores/market/useQuotes';
import { InstrumentLine, MarketTag } from '../InstrumentLine';
import { LivePrice } from '../LivePrice';
import { type EnquiryEntries, MAX_INSTRUMENTS } from './enquiry';

/**
 * The history can be longer; the chips show its first ten entries at most.
 */
const QUICK_CHOICES = 10;
const TOO_MANY = `最多只能选择${MAX_INSTRUMENTS}个标的`;

/**
 * Taken from the entries of the form, so that the list handed to `onChange` fits them without
 * conversion.
 */
type Chosen = EnquiryEntries['instruments'];

interface InstrumentChoiceProps {
  chosen: Chosen;
  onChange: (chosen: Chosen) => void;
}

/** Selects the underlyings of an enquiry, by search or from those found earlier. */
export function InstrumentChoice({ chosen, onChange }: InstrumentChoiceProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const history = useSearchHistory();
  const isChosen = (id: string) => chosen.some(({ instrumentId }) => instrumentId === id);
  // `>=` rather than `===`, so that a list already above the limit counts as full too.
  const isFull = chosen.length >= MAX_INSTRUMENTS;
  const add = ({ instrumentId, instrumentName }: FoundInstrument) => {
    // A duplicate is dropped silently, which matters for the search screen, as nothing here checks
    // its result earlier. Ids must stay unique: `ChosenList` uses them as keys, and removal
    // filters by id, so it would take out both copies.
    if (!isChosen(instrumentId)) onChange([...chosen, { instrumentId, instrumentName }]);
  };

  // The limit is checked before the screen opens, so that the customer doesn't search for
  // something that can't be added.
  const search = () => {
    if (isFull) Toast.info(TOO_MANY);
    else goToStockSearchScreen(navigation, { onSelect: add });
  };
  const press = (instrument: FoundInstrument) => {
    // The order decides the message: with five chosen, a tap on a chip that is among them reports
    // the limit; with fewer, it reports the duplicate.
    if (isFull) Toast.info(TOO_MANY);
    else if (isChosen(instrument.instrumentId)) Toast.info('该标的已添加');
    else add(instrument);
  };
  // The comparisons with 0 are needed: a bare length of 0 would be rendered as text outside a
  // `Text`, which React Native doesn't allow.
  return (
    <View style={styles.choice}>
      <Pressable
        accessibilityRole="button"
        style={({ pressed }) => [styles.search, { borderColor: colors.borderLight }, pressed && styles.pressed]}
        onPress={search}
      >
        <Icon name="search" size={16} color={colors.common600} />
        <Text style={{ color: colors.common600 }}>点击选择标的名称/代码</Text>
      </Pressable>
      {history.list.length > 0 && (
        <View style={styles.quick}>
          <Text style={[styles.caption, { color: colors.common600 }]}>快速选择</Text>
          <View style={styles.chips}>
            {history.list.slice(0, QUICK_CHOICES).map((instrument) => (
              <Pressable
                key={instrument.instrumentId}
                accessibilityRole="button"
                style={({ pressed }) => [
                  styles.chip,
                  { backgroundColor: colors.secondBackground },
                  pressed && styles.pressed,
                ]}
                onPress={() => press(instrument)}
              >
                <MarketTag instrumentId={instrument.instrumentId} />
                <Text numberOfLines={1} style={[styles.chipText, { color: colors.text }]}>
                  {instrument.instrumentName || instrument.instrumentId}
                </Text>
              </Pressable>
            ))}
          </View>
        </View>
      )}
      {chosen.length > 0 && (
        <ChosenList
          chosen={chosen}
          onRemove={(id) => onChange(chosen.filter(({ instrumentId }) => instrumentId !== id))}
        />
      )}
    </View>
  );
}

/**
 * Mounted only while something is chosen, so `useLiveQuotes` runs only while there are ids to
 * follow.
 */
function ChosenList({ chosen, onRemove }: { chosen: Chosen; onRemove: (instrumentId: string) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  useLiveQuotes(
    chosen.map(({ instrumentId }) => instrumentId),
    QuotePause.CARDS,
  );
  // A name can be empty, so the label of the delete button falls back to the id. The first row has
  // no border, since the lines stand between rows.
  return (
    <View>
      <Text style={[styles.title, { color: colors.textSecondary }]}>已选标的物</Text>
      {chosen.map(({ instrumentId, instrumentName }, index) => (
        <View
          key={instrumentId}
          style={[styles.row, index > 0 && { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border }]}
        >
          <View style={styles.instrument}>
            <InstrumentLine instrumentId={instrumentId} instrumentName={instrumentName} />
            <LivePrice instrumentId={instrumentId} />
          </View>
          <Pressable
            accessibilityRole="button"
            aria-label={`删除${instrumentName || instrumentId}`}
            hitSlop={12}
            onPress={() => onRemove(instrumentId)}
          >
            <Icon name="delete" size={18} color={colors.common600} />
          </Pressable>
        </View>
      ))}
    </View>
  );
}

/**
 * `maxWidth` on the chip and `flexShrink` on its text work together: a long name is cut to one
 * line instead of widening the chip beyond its row.
 */
const styles = StyleSheet.create({
  choice: { gap: 14 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    height: 40,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 6,
  },
  pressed: { opacity: 0.5 },
  quick: { gap: 8 },
  caption: { fontSize: 13 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    maxWidth: '100%',
    height: 32,
    paddingHorizontal: 10,
    borderRadius: 4,
  },
  chipText: { flexShrink: 1, fontSize: 13 },
  title: { marginBottom: 4, fontSize: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
  instrument: { flex: 1, gap: 4 },
});
