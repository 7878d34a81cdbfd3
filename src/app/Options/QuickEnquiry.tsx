/*
 * Composes the page for an enquiry from two hooks: one holds the entries and sends them, the other
 * supplies the trading account. The instrument choice, the form and the bar all work on the same
 * `enquiry` object. The permission derived from the account decides which warning appears and
 * whether the bar's button reloads the account data or submits the entries for the account. While
 * a request is pending, the content above the bar is held still.
 */
import { StyleSheet, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { CustomHeader } from '@/components/CustomHeader';
import { FormRow } from '@/components/FormRow';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { StandStill } from '@/components/StandStill';
import { EnquiryForm } from '@/features/options/EnquiryForm';
import { EnquiryBar } from '@/features/options/EnquiryForm/EnquiryBar';
import { InstrumentChoice } from '@/features/options/EnquiryForm/InstrumentChoice';
import { useEnquiry } from '@/features/options/EnquiryForm/useEnquiry';
import { enquiryPermission } from '@/features/tradingAccount/permission';
import { useTradingAccount } from '@/features/tradingAccount/useTradingAccount';
import { accountTitle } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';

/** Requests quotes for options on several underlyings at once. */
export function QuickEnquiryScreen() {
  const colors = useGlobalStore((state) => state.colors);
  // Comes before the account hook, which needs to know whether an enquiry is being sent.
  const enquiry = useEnquiry();
  // Only an account with `enableOption` suits this page. The account can be missing: its row then
  // shows "--".
  const trading = useTradingAccount({ suits: (one) => one.enableOption, isSending: enquiry.pending });
  // Its `action` also picks what the button does: "reload" fetches the account data again, and
  // anything else submits.
  const permission = enquiryPermission(trading);
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="快捷询价" />
      <ScrollForm>
        <StandStill when={enquiry.pending} style={styles.content}>
          <View style={[styles.account, { backgroundColor: colors.background }]}>
            <FormRow label="交易账户" value={trading.account ? accountTitle(trading.account) : '--'} />
          </View>
          {trading.notice && <Banner text={trading.notice} onClose={trading.closeNotice} />}
          {permission.warning && <Banner text={permission.warning} />}
          <View style={[styles.card, { backgroundColor: colors.background }]}>
            <InstrumentChoice
              chosen={enquiry.entries.instruments}
              onChange={(instruments) => enquiry.change({ instruments })}
            />
          </View>
          <EnquiryForm enquiry={enquiry} />
        </StandStill>
      </ScrollForm>
      <EnquiryBar
        permission={permission}
        enquiry={enquiry}
        onPress={() => (permission.action === 'reload' ? trading.reload() : enquiry.submit(trading.account))}
      />
    </View>
  );
}

/**
 * The sections are spaced by `gap` and have no margins, so a banner that isn't rendered leaves no
 * hole.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 10, padding: 12 },
  account: { paddingHorizontal: 16, borderRadius: 8 },
  card: { padding: 16, borderRadius: 8 },
});
