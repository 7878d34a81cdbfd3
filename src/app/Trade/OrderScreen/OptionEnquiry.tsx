import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { EnquiryForm } from '@/components/EnquiryForm';
import {
  type EnquiryEntries,
  emptyEnquiry,
  enquiryBody,
  enquiryError,
  SMALLEST_NOTIONAL,
} from '@/components/EnquiryForm/enquiry';
import { useStrategies } from '@/components/EnquiryForm/useStrategies';
import { Icon } from '@/components/Icon';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { goToOptionEnquiryListScreen } from '@/navigation/goTo';
import { allowSwipeBack, leaveLater } from '@/navigation/leaving';
import { createEnquiryOrderApi, type EnquiryOrderBody } from '@/services/http/api/options';
import { outcomeOf } from '@/services/http/outcome';
import { useAppStore } from '@/stores/app';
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
  const isTyping = useKeyboardFrame() !== null;
  const variables = useAppStore((state) => state.systemConfig.systemVariable);
  const withOtherRules = variables.ENABLE_OPTION_INQUIRY_OTHER_RULES;
  const [entries, setEntries] = useState<EnquiryEntries>(emptyEnquiry);
  const strategies = useStrategies();
  const trading = useTradingAccount();
  const { account, accountsState, detail: accountDetail } = trading;
  const permission = enquiryPermission({ account, accountsState, accountDetail, instrument, instrumentState });

  // A swipe that means the tags or the tables would lose what has been entered.
  useEffect(() => allowSwipeBack(navigation, false), [navigation]);

  const submit = async () => {
    const { instrumentId, instrumentName } = instrument;
    if (!instrumentName || !account) return Toast.fail('标的参数错误，请重新进入页面');
    const error = enquiryError(entries, Number(variables.OPTION_MIN_EXECUTE_NOTIONAL ?? SMALLEST_NOTIONAL));
    if (error) return Toast.fail(error);
    const instruments = [{ instrumentId, instrumentName }];
    const isCreated = await sendEnquiry(
      enquiryBody(entries, { options: strategies, instruments, party: account, withOtherRules }),
    );
    if (isCreated) await leaveLater(navigation, () => goToOptionEnquiryListScreen(navigation), 800);
    return undefined;
  };
  const press = () =>
    permission.action === 'reload'
      ? Promise.all([instrumentState === 'failed' && reloadInstrument(), trading.reload()])
      : submit();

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
        <EnquiryForm
          entries={entries}
          onChange={(change) => setEntries((current) => ({ ...current, ...change }))}
          strategies={strategies}
          showsOtherRules={withOtherRules}
        />
      </ScrollForm>
      {!isTyping && (
        <BottomBtnContainer style={styles.bar}>
          <Pressable role="button" style={styles.history} onPress={() => goToOptionEnquiryListScreen(navigation)}>
            <Icon name="clock" size={18} color={colors.textSecondary} />
            <Text style={{ color: colors.text }}>询价历史</Text>
          </Pressable>
          <Button
            title={permission.label}
            disabled={permission.action === 'none'}
            style={styles.submit}
            onPress={press}
          />
        </BottomBtnContainer>
      )}
    </>
  );
}

/** Resolves to whether there is an enquiry now; if not, the customer has been told. The server also refuses with status 200. */
async function sendEnquiry(body: EnquiryOrderBody): Promise<boolean> {
  const result = await createEnquiryOrderApi(body);
  const refusal = result.data?.error;
  if (refusal) Toast.fail(refusal);
  else if (outcomeOf(result) === 'unknown' || (result.success && !result.data)) {
    Toast.fail('未收到询价结果，请先在询价历史中核对', 3);
  } else if (result.success) Toast.success('询价订单创建成功');
  else tellFailure(result, '询价失败，请重试');
  return result.success && Boolean(result.data) && !refusal;
}

const styles = StyleSheet.create({
  content: { gap: 10, padding: 12 },
  title: { fontSize: 18, fontWeight: '600' },
  account: { paddingHorizontal: 16, paddingVertical: 8, borderRadius: 8 },
  bar: { gap: 12 },
  history: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, height: 40 },
  submit: { flex: 2, minHeight: 40, borderRadius: 20 },
});
