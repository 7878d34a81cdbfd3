import { FormCard } from '@/components/FormCard';
import { LoadFailed } from '@/components/LoadFailed';
import { SendingPage, type SendingPageProps } from '@/components/SendingPage';
import { RecordsButton } from '../../components/RecordsButton';
import type { CapitalAccounts } from '../useCapitalAccounts';
import type { PaymentInForm } from './usePayment';

interface PaymentPageProps extends Omit<SendingPageProps, 'sending' | 'rightComponent'> {
  payment: PaymentInForm;
  /** The capital accounts: the page shows an error with a retry button when they couldn't be loaded. */
  capital?: Pick<CapitalAccounts, 'hasFailed' | 'reload'>;
  recordsLabel: string;
  /** Undefined while the account isn't known: then there is no button for the records. */
  onOpenRecords?: () => void;
}

/** The page of a form that sends money. */
export function PaymentPage({
  payment,
  capital,
  recordsLabel,
  onOpenRecords,
  testID,
  children,
  ...page
}: PaymentPageProps) {
  return (
    <SendingPage
      testID={testID}
      rightComponent={
        onOpenRecords && (
          <RecordsButton label={recordsLabel} onPress={onOpenRecords} testID={testID && `${testID}.header.log`} />
        )
      }
      sending={payment}
      {...page}
    >
      {capital?.hasFailed && (
        <FormCard>
          <LoadFailed size={0} text="资金账户信息获取失败" onRetry={capital.reload} />
        </FormCard>
      )}
      {children}
    </SendingPage>
  );
}
