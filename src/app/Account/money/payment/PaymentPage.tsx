import { ApplicationPage, type ApplicationPageProps } from '@/components/ApplicationPage';
import { FormCard } from '@/components/FormCard';
import { LoadFailed } from '@/components/LoadFailed';
import { RecordsButton } from '../../components/RecordsButton';
import type { CapitalAccounts } from '../useCapitalAccounts';
import type { PaymentInForm } from './usePayment';

interface PaymentPageProps extends Omit<ApplicationPageProps, 'pending' | 'rightComponent'> {
  payment: PaymentInForm;
  /** Where the money comes from or goes to. */
  capital?: Pick<CapitalAccounts, 'hasFailed' | 'reload'>;
  recordsLabel: string;
  /** Left out as long as nobody knows whose records they are. */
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
    <ApplicationPage
      testID={testID}
      rightComponent={
        onOpenRecords && (
          <RecordsButton label={recordsLabel} onPress={onOpenRecords} testID={testID && `${testID}.header.log`} />
        )
      }
      pending={payment.pending}
      {...page}
    >
      {capital?.hasFailed && (
        <FormCard>
          <LoadFailed size={0} text="资金账户信息获取失败" onRetry={capital.reload} />
        </FormCard>
      )}
      {children}
    </ApplicationPage>
  );
}
