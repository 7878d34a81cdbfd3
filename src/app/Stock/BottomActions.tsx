/*
 * Draws the bar of trade buttons in one of two layouts, chosen by the two flags. Without the swap
 * module there is one wide, centred option button. With it, two equal pills for buying and selling
 * fill the bar, with a small option button to their left if that module is on too. The presses go
 * straight to the callbacks of the parent, and no state is kept here.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

/**
 * `showSwapModule` is tested first, so `showOptionModule` makes a difference only when the swap
 * module is shown.
 */
interface BottomActionsProps {
  showOptionModule: boolean;
  showSwapModule: boolean;
  onOptionPress: () => void;
  onBuyPress: () => void;
  onSellPress: () => void;
}

/** The trade buttons that the server's configuration allows. */
export function BottomActions({
  showOptionModule,
  showSwapModule,
  onOptionPress,
  onBuyPress,
  onSellPress,
}: BottomActionsProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Stays below the store hook: a return above it would change the number of hooks when the flag
  // changes.
  if (!showSwapModule) {
    return (
      <BottomBtnContainer style={styles.centered}>
        <Button
          title="期权"
          icon={<Icon name="candles" size={18} color="#fff" />}
          style={styles.wide}
          onPress={onOptionPress}
        />
      </BottomBtnContainer>
    );
  }
  // If the option button is absent, the style is `false`, which React Native ignores, so the
  // container keeps its own left padding.
  return (
    <BottomBtnContainer style={showOptionModule && styles.withOption}>
      {showOptionModule && (
        <Pressable
          role="button"
          aria-label="期权"
          hitSlop={{ top: 10, bottom: 10, left: 20, right: 20 }}
          style={({ pressed }) => [styles.option, pressed && styles.pressed]}
          onPress={onOptionPress}
        >
          <Icon name="candles" size={20} />
          <Text style={[styles.optionText, { color: colors.text }]}>期权</Text>
        </Pressable>
      )}
      <View style={styles.swap}>
        <Pill title="买入" color={colors.stockRed} onPress={onBuyPress} />
        <Pill title="卖出" color={colors.stockGreen} onPress={onSellPress} />
      </View>
    </BottomBtnContainer>
  );
}

/**
 * Two pills share the row equally through `flex: 1`: of 250 points, 10 go to the gap and each pill
 * gets 120.
 */
function Pill({ title, color, onPress }: { title: string; color: string; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label={title}
      style={({ pressed }) => [styles.pill, { backgroundColor: color }, pressed && styles.pressed]}
      onPress={onPress}
    >
      <Text style={styles.pillText}>{title}</Text>
    </Pressable>
  );
}

/**
 * A pill's radius is half its height, 20 of 40, which makes the ends round. Change both together.
 */
const styles = StyleSheet.create({
  centered: { justifyContent: 'center' },
  wide: { width: '75%', minHeight: 40 },
  withOption: { paddingLeft: 0 },
  option: { alignItems: 'center', width: 72 },
  optionText: { fontSize: 12 },
  swap: { flex: 1, flexDirection: 'row', gap: 10 },
  pill: { flex: 1, alignItems: 'center', justifyContent: 'center', height: 40, borderRadius: 20 },
  pillText: { color: '#fff', fontSize: 16 },
  pressed: { opacity: 0.45 },
});
