/*
 * Lets the customer choose one of the accounts that the server lists, with or without a table of
 * the account's details. Picker does the work for both exported fields: it loads the list, hands
 * the account numbers to the form through onOptions, and shows a retry line, a loading selector or
 * the choices.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useAnswer } from '@/components/hooks/useAnswer';
import { SelectField, SelectModal } from '@/components/SelectModal';
import { RECEIVING_ACCOUNT_LABELS } from '@/config/receivingAccountLabels';
import { type ReceivingAccount as Account, getReceivingAccountsApi } from '@/services/http/api/bankCards';
import type { ApiCall } from '@/services/http/types';
import type { FieldProps } from '../types';
import { DetailList } from './Texts';

/** The broker's bank account to which the customer will pay, in Hong Kong dollars. */
export function ReceivingAccount(props: FieldProps & Pick<PickerProps, 'selectorStyle'>) {
  return <Picker {...props} />;
}

/** The same with the details that the customer's bank asks for. */
export function ReceivingAccountWithDetails(props: FieldProps) {
  return <Picker {...props} hasDetails />;
}

/**
 * Defined once outside the component, so useAnswer gets the same object on each render.
 */
const QUESTION = { bankCardType: false as const, currencies: ['HKD' as const] };

interface PickerProps extends FieldProps {
  hasDetails?: boolean;
  selectorStyle?: StyleProp<ViewStyle>;
}

function Picker({ value, onChange, onOptions, testID, hasDetails, selectorStyle }: PickerProps) {
  // The form replaces an account that the broker no longer lists, so that no customer pays into it.
  const load: ApiCall<typeof QUESTION, Account[]> = (question, options) => {
    const answer = getReceivingAccountsApi(question, options);
    // The form gets a promise of the account numbers, derived from the same request that fills the
    // selector. It resolves to undefined when the answer has no data.
    onOptions(answer.then(({ data }) => data?.map(({ beneficiaryAccount }) => beneficiaryAccount)));
    return answer;
  };
  const { data: accounts, failure, reload } = useAnswer(load, QUESTION);
  // Stays undefined while the list loads or when the value isn't in it; the selector then shows no
  // choice and the details are left out.
  const chosen = accounts?.find(({ beneficiaryAccount }) => beneficiaryAccount === value);

  // The retry line appears only when there is no list at all; a failure beside a list that is
  // already there leaves the selector usable.
  if (!accounts && failure) {
    return <SelectField isSimple={false} extra="加载失败，点击重试" showArrow={false} onPress={reload} />;
  }
  // The keys of the label table double as property names of the account, so the table decides
  // which details appear and in what order.
  const details = Object.entries(RECEIVING_ACCOUNT_LABELS).map(([field, name]) => ({
    name,
    value: chosen?.[field as keyof typeof RECEIVING_ACCOUNT_LABELS],
  }));
  return (
    <View style={{ gap: 12 }}>
      <SelectModal
        testID={testID}
        isSimple={false}
        selectorStyle={selectorStyle}
        loading={!accounts}
        option={(accounts ?? []).map((account) => ({
          label: account.beneficiaryBankShortName ?? account.beneficiaryBankName,
          value: account.beneficiaryAccount,
        }))}
        value={chosen?.beneficiaryAccount}
        onChange={(account) => onChange(account)}
      />
      {hasDetails && chosen && <DetailList details={details} />}
    </View>
  );
}
