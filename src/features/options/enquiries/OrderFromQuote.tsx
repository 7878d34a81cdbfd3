/*
 * A text button that leads from a quoted enquiry line to the order form. `isOrderable` decides
 * both whether it reacts and which colour it has, so a line that can't be ordered looks disabled
 * too.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { goToOptionSubmitOrderScreen } from '@/navigation/goTo';
import { type EnquirySubOrder, selectedParty, useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { isOrderable } from '../rules/enquiries';

/** A button that opens the order form for a quote. */
export function OrderFromQuote({ line }: { line: EnquirySubOrder }) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const isOpen = isOrderable(line);
  return (
    <Pressable
      accessibilityRole="button"
      disabled={!isOpen}
      hitSlop={{ top: 10, bottom: 10, left: 20, right: 20 }}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      onPress={() => {
        // Read at the press instead of through the hook: the form gets the account selected at
        // that moment, and the button doesn't render again whenever the account store changes.
        const account = selectedParty(useAccountStore.getState());
        goToOptionSubmitOrderScreen(navigation, { account, line });
      }}
    >
      <FittedText style={[styles.text, { color: isOpen ? colors.textLink : colors.textDisabled }]}>下单</FittedText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { maxWidth: '100%' },
  pressed: { opacity: 0.5 },
  text: { fontSize: 14, lineHeight: 18 },
});
