/*
 * Lets the customer pick one of the broker's receiving accounts for a currency, copy its details
 * and go on to the deposit form. The accounts come from `useAnswer`. The choice is kept as an
 * account number, and the account itself is looked up in the current answer on each render. That
 * account feeds the picker, the detail lines, the text for copying everything and the parameters
 * of the next page.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { BottomBtn } from '@/components/BottomBtn';
import { copyToClipboard } from '@/components/copyToClipboard';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { SelectModal } from '@/components/SelectModal';
import { globalFont } from '@/components/styles';
import { RECEIVING_ACCOUNT_LABELS } from '@/config/receivingAccountLabels';
import { goToSaveScreen } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { getReceivingAccountsApi, type ReceivingAccount } from '@/services/http/api/bankCards';
import { useGlobalStore } from '@/stores/global';
import { DepositPage } from './DepositPage';
import { receivingBankText } from './receivingBankText';

/** The broker's account for the customer's bank transfer, with all details that the bank asks for. */
export function CollectionBank() {
  const navigation = useNavigation();
  const { currency } = useRoute<'CollectionBank'>().params;
  const [chosen, choose] = useState<string>();
  // While there is no data, the page shows either the spinner or the retry block, depending on
  // `isLoading`. Once there is data, a reload doesn't hide the picker.
  const { data, isLoading, reload } = useAnswer(getReceivingAccountsApi, {
    bankCardType: false as const,
    currencies: [currency],
  });
  // Preselects the first account during rendering, so React renders again at once with the choice
  // in place. It can't loop: `numberOf` returns a string, '' at the least, and '' is not
  // `undefined`. With an empty list nothing is chosen.
  if (chosen === undefined && data?.[0]) choose(numberOf(data[0]));
  // never replaced by another: the customer may have copied it already
  const bank = data?.find((one) => numberOf(one) === chosen);
  // Hands over the whole account, which the form reads as the receiver. An account without a
  // number would pass the check here; what stops it is the button, which is disabled unless
  // `beneficiaryAccount` is filled.
  const notify = () => bank && goToSaveScreen(navigation, { currency, inBankDetail: bank }, true);
  return (
    <DepositPage
      footer={<BottomBtn title="我已转账，通知查看收款" disabled={!bank?.beneficiaryAccount} onPress={notify} />}
    >
      <FormCard title="选择收款银行">
        {!data && isLoading && <Loading style={styles.loading} />}
        {!data && !isLoading && <LoadFailed size={0} onRetry={reload} />}
        {data && (
          <FormRow label="收款银行" value={data.length === 0 ? '暂无银行卡' : undefined}>
            {data.length > 0 && (
              <SelectModal
                direction="row-reverse"
                textSize={16}
                option={data.map((one) => ({
                  value: numberOf(one),
                  label: one.beneficiaryBankShortName ?? one.beneficiaryBankName,
                }))}
                value={bank && numberOf(bank)}
                onChange={choose}
              />
            )}
          </FormRow>
        )}
      </FormCard>
      <FormCard
        title="网银汇款"
        titleExtra={<CopyButton label="复制全部信息" text={receivingBankText(bank)} told="全部信息已复制" />}
      >
        {Object.entries(RECEIVING_ACCOUNT_LABELS).map(([field, label]) => (
          <BankLine key={field} label={label} value={bank?.[field as keyof typeof RECEIVING_ACCOUNT_LABELS] ?? ''} />
        ))}
      </FormCard>
    </DepositPage>
  );
}

/** An account without a number is shown, but nothing can be paid into it. */
const numberOf = ({ beneficiaryAccount }: ReceivingAccount): string => beneficiaryAccount ?? '';

/**
 * One detail of the account. An empty value is shown as '--', but the copy button gets the value
 * itself, so the dashes never reach the clipboard.
 */
function BankLine({ label, value }: { label: string; value: string }) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  return (
    <View style={styles.line}>
      <Text style={[styles.label, { color: quietColor }]}>{label}</Text>
      <Text selectable style={[styles.value, { color }]}>
        {value || '--'}
      </Text>
      <CopyButton label={`复制${label}`} text={value} told={`${label}已复制`} />
    </View>
  );
}

/**
 * Copies `text` and passes `told` along as the message for the customer. `label` is read out by
 * screen readers, since the button shows nothing but an icon.
 */
function CopyButton({ label, text, told }: { label: string; text: string; told: string }) {
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={10}
      onPress={() => void copyToClipboard(text, told)}
    >
      <Icon name="copy" size={16} color={color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 40, paddingVertical: 8 },
  label: { maxWidth: '45%', fontSize: 14, lineHeight: 20 },
  value: { ...globalFont.numberRegular, flex: 1, fontSize: 14, lineHeight: 20, textAlign: 'right' },
  loading: { height: 48 },
});
