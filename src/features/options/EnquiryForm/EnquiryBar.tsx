/*
 * Renders the bottom bar of an enquiry page from what its parent hands over: the permission gives
 * the submit button its title and can disable it, the enquiry tells whether an earlier request is
 * still under way. The bar keeps no state of its own and validates nothing; a tap on submit just
 * calls `onPress`. The history button navigates by itself.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { FittedText } from '@/components/FittedText';
import { Icon } from '@/components/Icon';
import { useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { EARLIER_UNDER_WAY } from '@/components/requests/underWay';
import type { OrderPermission } from '@/features/tradingAccount/permission';
import { goToOptionEnquiryListScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import type { EnquiryInForm } from './useEnquiry';

interface EnquiryBarProps {
  permission: OrderPermission;
  enquiry: EnquiryInForm;
  onPress: () => unknown;
}

/** The buttons that send the enquiry and open the list of earlier ones. Hidden while the keyboard is open. */
export function EnquiryBar({
  permission: { label, action },
  enquiry: { isEarlierUnderWay },
  onPress,
}: EnquiryBarProps): ReactNode {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  // Stays below the other hooks: an early return above them would change the number of hooks
  // between renders, which React forbids.
  if (useKeyboardFrame()) return null;
  // `EARLIER_UNDER_WAY` is spread after `title` and `disabled`, so props of the same name in it
  // win; when the flag is false, the spread adds nothing.
  return (
    <BottomBtnContainer style={styles.bar}>
      <Pressable role="button" style={styles.history} onPress={() => goToOptionEnquiryListScreen(navigation)}>
        <Icon name="clock" size={18} color={colors.textSecondary} />
        <FittedText style={[styles.historyText, { color: colors.text }]}>询价历史</FittedText>
      </Pressable>
      <Button
        title={label}
        disabled={action === 'none'}
        {...(isEarlierUnderWay && EARLIER_UNDER_WAY)}
        style={styles.submit}
        onPress={onPress}
      />
    </BottomBtnContainer>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 12 },
  history: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, height: 40 },
  historyText: { flexShrink: 1 },
  submit: { flex: 2, minHeight: 40 },
});
