/*
 * Gives the deposit steps their common frame: a header with a back button, a scrolling body and an
 * optional footer. The footer stands outside the scroll view, so it stays in view while long
 * content scrolls. The header also links to the records of incoming payments, for which the page
 * reads the customer's `partyId` itself, so the steps don't have to pass it.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { goToDrawOrSaveCapitalLogScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { RecordsButton } from '../../components/RecordsButton';
import { useCapitalAccounts } from '../useCapitalAccounts';

interface DepositPageProps {
  /** What the customer has to choose. */
  heading?: string;
  /** Fixed at the bottom of the page. */
  footer?: ReactNode;
  /**
   * Laid out in the scroll view with a gap of 12 between direct children, so the steps need no
   * margins of their own.
   */
  children: ReactNode;
}

/** The layout of the steps before the deposit form. */
export function DepositPage({ heading, footer, children }: DepositPageProps) {
  const navigation = useNavigation();
  const { partyId } = useCapitalAccounts();
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Falsy as long as there is no `partyId`, which the records page takes as a parameter. The
  // header then has no records button.
  const openRecords =
    partyId && (() => goToDrawOrSaveCapitalLogScreen(navigation, { partyId, paymentDirection: 'IN' }));
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent="存入资金"
        rightComponent={openRecords && <RecordsButton label="查看存入资金记录" onPress={openRecords} />}
      />
      <ScrollView contentContainerStyle={styles.content}>
        {heading && (
          <View style={styles.heading}>
            <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
              {heading}
            </Text>
            <Text style={[styles.hint, { color: quietColor }]}>入金后可通过【货币兑换】实时兑换其他币种资金；</Text>
          </View>
        )}
        {children}
      </ScrollView>
      {footer}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 12, padding: 12 },
  heading: { gap: 6, paddingHorizontal: 4, paddingVertical: 8 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '700' },
  hint: { fontSize: 13, lineHeight: 18 },
});
