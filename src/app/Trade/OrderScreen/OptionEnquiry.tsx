/*
 * Renders the screen for an enquiry about options on one instrument: the quote, a scrolling form,
 * and a bar for the action. One hook holds the entries and another the trading account. The
 * account's state and the instrument's load state together give a permission, which decides on the
 * warning and on what a press of the bar does. The account's options follow below the form in the
 * same scroll area.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useEffect, useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Icon } from '@/components/Icon';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { useScrollToPart } from '@/components/PageScroll';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { EnquiryForm } from '@/features/options/EnquiryForm';
import { EnquiryBar } from '@/features/options/EnquiryForm/EnquiryBar';
import { useEnquiry } from '@/features/options/EnquiryForm/useEnquiry';
import { OptionCard, type OptionCardHandle } from '@/features/options/OptionCard';
import { AccountPicker } from '@/features/tradingAccount/AccountPicker';
import { enquiryPermission, isCurrencyAllowed } from '@/features/tradingAccount/permission';
import { useTradingAccount } from '@/features/tradingAccount/useTradingAccount';
import { allowSwipeBack } from '@/navigation/leaving';
import { useGlobalStore } from '@/stores/global';
import type { LoadState } from '@/stores/realtime/reloads';
import type { Instrument } from '@/utils/instrument';
import { FieldRow } from './FieldRow';
import { QuoteBlock } from './QuoteBlock';

/**
 * The parent loads the instrument and passes its load state, so this form can ask for another try
 * after a failure.
 */
interface OptionEnquiryProps {
  instrument: Instrument;
  instrumentState: LoadState;
  reloadInstrument: () => Promise<void>;
}

/** The form of an enquiry about the prices of options on an instrument. */
export function OptionEnquiry({ instrument, instrumentState, reloadInstrument }: OptionEnquiryProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const enquiry = useEnquiry(instrument);
  // Accounts are judged here by whether options are enabled. The currency is checked separately,
  // by isDisabled of the picker below.
  const trading = useTradingAccount({ suits: (one) => one.enableOption, isSending: enquiry.pending });
  // Takes in the load state of the instrument as well as the account, because a failure of either
  // one can call for a reload.
  const permission = enquiryPermission({ ...trading, instrument, instrumentState });

  // Swiping the tags or tables could trigger the back gesture, and the entries would be lost.
  useEffect(() => allowSwipeBack(navigation, false), [navigation]);

  // The bar has one handler for two actions, and the permission tells which one applies. Both
  // branches return their result, so the caller can wait for a reload or a submission.
  const press = () => {
    if (permission.action === 'reload') {
      // Both reloads run at the same time. If the instrument hasn't failed, its entry is just
      // false, which Promise.all takes as already done, so only the account is loaded again.
      return Promise.all([instrumentState === 'failed' && reloadInstrument(), trading.reload()]);
    }
    // An instrument without a name is taken as a wrong parameter: the user gets a message and
    // nothing is submitted.
    return instrument.instrumentName ? enquiry.submit(trading.account) : Toast.fail('标的参数错误，请重新进入页面');
  };

  // The quote and the bar are outside the scroll area, so they stay in view. StandStill encloses
  // the account, the banners and the entries while an enquiry is pending, but not the option card,
  // which WithOptions adds after its children.
  return (
    <>
      <QuoteBlock instrument={instrument} />
      <ScrollForm contentContainerStyle={styles.content}>
        <WithOptions instrumentId={instrument.instrumentId}>
          <StandStill when={enquiry.pending} style={styles.form}>
            <View style={[styles.account, { backgroundColor: colors.background }]}>
              <FieldRow label="账户">
                <AccountPicker trading={trading} isDisabled={(one) => !isCurrencyAllowed(one, instrument)} />
              </FieldRow>
            </View>
            {trading.notice && <Banner text={trading.notice} onClose={trading.closeNotice} />}
            {permission.warning && <Banner text={permission.warning} />}
            <EnquiryForm enquiry={enquiry} />
          </StandStill>
        </WithOptions>
      </ScrollForm>
      <EnquiryBar permission={permission} enquiry={enquiry} onPress={press} />
    </>
  );
}

/** Adds the account's options below the enquiry form, and a link that scrolls to their quotes. */
function WithOptions({ instrumentId, children }: { instrumentId: string; children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  // Two refs are at work: this one is a handle for choosing what the card shows, and `part` below
  // marks the view to scroll to.
  const card = useRef<OptionCardHandle>(null);
  const [part, scrollToPart] = useScrollToPart();
  // Switches the card to its enquiries before scrolling, so the quotes are what the user arrives
  // at. The handle is null until the card has mounted, hence the optional call.
  const showQuotes = () => {
    card.current?.show('enquiries');
    scrollToPart();
  };
  // The view around the card has collapsable={false} because Android may otherwise flatten a view
  // that only does layout, and the ref would have nothing to scroll to.
  return (
    <>
      <View style={styles.head}>
        <View style={styles.titleArea}>
          <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
            询价
          </Text>
          <View style={[styles.bar, { backgroundColor: colors.primary }]} />
        </View>
        <Pressable
          role="button"
          hitSlop={12}
          style={({ pressed }) => [styles.link, pressed && styles.pressed]}
          onPress={showQuotes}
        >
          <Text style={{ color: colors.textLink }}>快速下单</Text>
          <Icon name="chevron-thin-down" size={12} color={colors.textLink} />
        </Pressable>
      </View>
      {children}
      <View ref={part} collapsable={false}>
        <OptionCard ref={card} instrumentId={instrumentId} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: 10, padding: 12 },
  form: { gap: 10 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  titleArea: { alignItems: 'center', gap: 4 },
  title: { fontSize: 18, fontWeight: '600' },
  bar: { width: 20, height: 2, borderRadius: 1 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.45 },
  account: { paddingHorizontal: 16, paddingVertical: 8, borderRadius: 8 },
});
