import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { EnquiryForm } from '@/components/options/EnquiryForm';
import { EnquiryBar } from '@/components/options/EnquiryForm/EnquiryBar';
import { useEnquiry } from '@/components/options/EnquiryForm/useEnquiry';
import { Toast } from '@/components/Toast';
import { allowSwipeBack } from '@/navigation/leaving';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { AccountPicker } from './AccountPicker';
import { enquiryPermission, type LoadState } from './permission';
import { QuoteBlock } from './QuoteBlock';
import { useTradingAccount } from './useTradingAccount';

interface OptionEnquiryProps {
  instrument: Instrument;
  instrumentState: LoadState;
  reloadInstrument: () => Promise<void>;
}

/** Asks brokers for the prices of options on an instrument. */
export function OptionEnquiry({ instrument, instrumentState, reloadInstrument }: OptionEnquiryProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const enquiry = useEnquiry(instrument);
  const trading = useTradingAccount();
  const { account, accountsState, detail: accountDetail } = trading;
  const permission = enquiryPermission({ account, accountsState, accountDetail, instrument, instrumentState });

  // A swipe that means the tags or the tables would lose what has been entered.
  useEffect(() => allowSwipeBack(navigation, false), [navigation]);

  const press = () => {
    if (permission.action === 'reload') {
      return Promise.all([instrumentState === 'failed' && reloadInstrument(), trading.reload()]);
    }
    return instrument.instrumentName ? enquiry.submit() : Toast.fail('标的参数错误，请重新进入页面');
  };

  return (
    <>
      <QuoteBlock instrument={instrument} />
      <ScrollForm contentContainerStyle={styles.content}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          询价
        </Text>
        <View style={[styles.account, { backgroundColor: colors.background }]}>
          <AccountPicker instrument={instrument} {...trading} />
        </View>
        {permission.warning && <Banner text={permission.warning} />}
        <EnquiryForm enquiry={enquiry} />
      </ScrollForm>
      <EnquiryBar title={permission.label} disabled={permission.action === 'none'} onPress={press} />
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: 10, padding: 12 },
  title: { fontSize: 18, fontWeight: '600' },
  account: { paddingHorizontal: 16, paddingVertical: 8, borderRadius: 8 },
});
