/*
 * Takes an amount as text and submits it as a number through the `optionCreditLine` operation,
 * beside the account's name and present credit limit. The typed text is the only state held here.
 * `useApplication` returns both the `submit` that the page's press calls and the sending state
 * that the page is given, so the form itself keeps no track of the request.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { FieldsCard } from '@/components/FieldsCard';
import { SendingPage } from '@/components/SendingPage';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { formatMoney } from '@/utils/number';
import { usePageAccount } from '../components/usePageAccount';
import { AmountField } from './AmountField';
import { optionCreditLine } from './operations';
import { useApplication } from './useApplication';

/** The application for an option credit line, which is always in CNY. */
export function OptionCreditLine() {
  const { partyName, optionFundDetail } = usePageAccount();
  // The note comes from the system configuration. Without one, its row in the second card gets
  // null instead of a lone asterisk.
  const note = useAppStore(({ systemConfig }) => systemConfig.systemVariable.OPTION_CREDIT_DEFAULT_FAILURE_TIME_OFFSET);
  const error = useGlobalStore((state) => state.colors.error);
  // Stays text while it is edited and becomes a number only on submit. The page is disabled for an
  // empty text, because `Number('')` would turn it into an application for 0.
  const [amount, setAmount] = useState('');
  const application = useApplication(optionCreditLine);
  return (
    <SendingPage
      title={optionCreditLine.title}
      disabled={!amount}
      sending={application}
      onSubmit={() => void application.submit({ applyAmount: Number(amount) })}
    >
      <FieldsCard
        list={[
          { label: '交易账户', value: partyName },
          { label: '当前授信额度', value: formatMoney(optionFundDetail?.creditRiskLimit, 'CNY') },
        ]}
      />
      <FieldsCard
        title="申请授信额度"
        list={[
          { type: 'custom', content: <AmountField value={amount} onChange={setAmount} currency="CNY" /> },
          { type: 'custom', content: note ? <Text style={[styles.note, { color: error }]}>*{note}</Text> : null },
        ]}
      />
    </SendingPage>
  );
}

const styles = StyleSheet.create({ note: { marginTop: 12, fontSize: 13, lineHeight: 20 } });
