/*
 * Puts a payment form into an `ApplicationPage` and shows the password modal for as long as
 * `payment` has a `question`. The state belongs to the caller's `payment`; this page only reports
 * back, with `answer(true)` for OK, `answer(false)` for cancel and `closeQuestion` when the modal
 * hides itself.
 */
import { ApplicationPage, type ApplicationPageProps } from '@/components/ApplicationPage';
import { TradePasswordModal } from '@/components/TradePasswordModal';
import { RecordsButton } from '../RecordsButton';
import type { PaymentInForm } from './usePayment';

/**
 * The two omitted props are set by the page itself; as `...page` is spread after them, a caller's
 * value would otherwise replace them.
 */
interface PaymentPageProps extends Omit<ApplicationPageProps, 'pending' | 'rightComponent'> {
  payment: PaymentInForm;
  recordsLabel: string;
  onOpenRecords: () => void;
}

/** The page of a form that sends money. */
export function PaymentPage({ payment, recordsLabel, onOpenRecords, testID, ...page }: PaymentPageProps) {
  const { pending, question, closeQuestion } = payment;
  return (
    <>
      <ApplicationPage
        testID={testID}
        rightComponent={
          <RecordsButton label={recordsLabel} onPress={onOpenRecords} testID={testID && `${testID}.header.log`} />
        }
        pending={pending}
        {...page}
      />
      <TradePasswordModal
        type={question?.password.account ? 'trs' : 'default'}
        {...question?.password}
        modalVisible={question !== undefined}
        setModalVisible={(isVisible) => !isVisible && closeQuestion()}
        handleOk={() => question?.answer(true)}
        onCancel={() => question?.answer(false)}
      />
    </>
  );
}
