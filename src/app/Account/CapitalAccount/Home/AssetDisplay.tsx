/*
 * Shows a labelled total with an optional currency switch and an eye button, and below that line
 * either the amount or a notice. The component keeps no state: currency and visibility come in as
 * props, and changes go back through the callbacks. A non-empty `notice` wins over the amount and
 * its stars, while the line above stays usable, so the customer can still pick another currency.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';
import { ACCOUNT_TYPOGRAPHY } from '../../components/AccountCardWrapper';
import { AccountIcon } from '../../components/AccountIcon';
import { CurrencySwitch } from '../../components/CurrencySwitch';
import { useLabelColor } from '../../components/useLabelColor';

/**
 * An `eye` takes precedence over `onToggleVisibility`; with neither, the place at the end of the
 * line stays empty.
 */
interface AssetDisplayProps {
  label?: string;
  /** Already formatted. */
  amount: string;
  /** False shows stars instead of the amount. */
  isVisible?: boolean;
  /** Adds a button that hides and shows the amount. */
  onToggleVisibility?: () => void;
  /** Replaces that button, for an amount behind the trade password. */
  eye?: ReactNode;
  /** Shown instead of the amount. */
  notice?: string;
  /**
   * Goes to the switch and nowhere else. The amount isn't converted here, so the caller has to
   * pass a new `amount` along with a new currency.
   */
  currency?: Currency;
  onCurrencyChange?: (currency: Currency) => void;
  showCurrencySwitch?: boolean;
}

/** The total of accounts, in a currency that the customer chooses. */
export function AssetDisplay({
  label = '总资产',
  amount,
  isVisible = true,
  onToggleVisibility,
  eye,
  notice,
  currency,
  onCurrencyChange,
  showCurrencySwitch = true,
}: AssetDisplayProps) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <>
      <View style={styles.line}>
        <Text style={[styles.label, { color }]}>{label}</Text>
        {showCurrencySwitch && <CurrencySwitch value={currency} onChange={onCurrencyChange} style={styles.currency} />}
        <View style={styles.eye}>
          {eye ?? (onToggleVisibility && <PlainEye isOpen={isVisible} onPress={onToggleVisibility} />)}
        </View>
      </View>
      {notice ? (
        <Text style={[styles.notice, { color }]}>{notice}</Text>
      ) : (
        <FittedText testID="assets.total" style={[styles.amount, { color }]}>
          {isVisible ? amount : '******'}
        </FittedText>
      )}
    </>
  );
}

/**
 * The icon shows the present state, but the accessibility label names what a press will do: with
 * `isOpen` true the icon is `amountShown` and the label '隐藏金额'.
 */
function PlainEye({ isOpen, onPress }: { isOpen: boolean; onPress: () => void }) {
  const color = useLabelColor();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isOpen ? '隐藏金额' : '显示金额'}
      hitSlop={12}
      onPress={onPress}
    >
      <AccountIcon name={isOpen ? 'amountShown' : 'amountHidden'} size={16} color={color} />
    </Pressable>
  );
}

/**
 * `amount` and `notice` share the line height and the margins, 28 + 2 × 12 = 52, so a notice of
 * one line takes the place of the amount without moving what follows. The automatic left margin of
 * `eye` pushes it to the right edge.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_LABEL, lineHeight: 22 },
  currency: { flexShrink: 1 },
  eye: { marginLeft: 'auto' },
  amount: {
    ...globalFont.numberBold,
    marginVertical: 12,
    fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_AMOUNT,
    lineHeight: 28,
  },
  notice: { marginVertical: 12, fontSize: 14, lineHeight: 28 },
});
