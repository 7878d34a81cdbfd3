/*
 * Draws the small pieces of an exchange form: the button that swaps the currencies, the row with
 * the rate and the fixed note about the final amount. They hold no state of the exchange, so
 * texts, the loading flag and handlers come in as props, while the colours are read here.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Link } from '@/components/Link';
import { Loading } from '@/components/Loading';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';

/**
 * Only an icon is visible, so the label is what a screen reader announces. hitSlop extends the
 * touch area by 12 beyond each edge of the small icon.
 */
export function SwapButton({ testID, onPress }: { testID?: string; onPress: () => void }) {
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityLabel="交换兑出与兑入币种"
      hitSlop={12}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Icon name="swap" size={24} color={color} />
    </Pressable>
  );
}

interface RateProps {
  text: string;
  isLoading: boolean;
  onRefresh: () => void;
  testID?: string;
  refreshTestID?: string;
}

/** The reference rate, with a link to load it again. */
export function Rate({ text, isLoading, onRefresh, testID, refreshTestID }: RateProps) {
  const colors = useGlobalStore((state) => state.colors);
  // While the rate loads, the loading sign takes the place of the link, so a second refresh can't
  // be started from here.
  return (
    <View style={styles.rate}>
      <FittedText testID={testID} style={[styles.rateText, { color: colors.text }]}>
        {text}
      </FittedText>
      {isLoading ? (
        <Loading />
      ) : (
        <Link testID={refreshTestID} accessibilityLabel="刷新参考汇率" handlePress={onRefresh}>
          刷新
        </Link>
      )}
    </View>
  );
}

export function Note() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const color = useQuietColor();
  return <Text style={[styles.note, { backgroundColor, color }]}>到账金额以实际换汇结果为准</Text>;
}

/**
 * The hidden overflow clips the note's background to its rounded corners.
 */
const styles = StyleSheet.create({
  pressed: { opacity: 0.4 },
  rate: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rateText: { ...globalFont.numberRegular, flex: 1, fontSize: 16, textAlign: 'right' },
  note: { marginTop: 8, padding: 8, borderRadius: 4, fontSize: 12, textAlign: 'center', overflow: 'hidden' },
});
