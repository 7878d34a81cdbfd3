import { useState } from 'react';
import { FieldsCard } from '@/components/FieldsCard';
import { SendingPage } from '@/components/SendingPage';
import { SmsVerification } from '@/features/SmsVerification';
import { useAccountStore } from '@/stores/account';
import { TipsCard } from '../components/Tips';
import { usePageAccount } from '../components/usePageAccount';
import { earlyTermination } from './operations';
import { useApplication } from './useApplication';

/** The application to terminate a contract early. */
export function EarlyTermination() {
  const { partyName, partyCode } = usePageAccount();
  /** The token of the identity check; empty until that has succeeded. */
  const [secondFactor, setSecondFactor] = useState('');
  const application = useApplication(earlyTermination, { onAccepted: forgetSentCodes });
  return (
    <SendingPage
      title={earlyTermination.title}
      buttonTitle="确认申请"
      disabled={!secondFactor}
      sending={application}
      onSubmit={() => void application.submit({ secondFactor })}
    >
      <FieldsCard list={[{ label: '账户信息', value: partyName }]} />
      <SmsVerification type="EARLY_TERMINATION" account={partyCode} onChange={setSecondFactor} />
      <TipsCard
        lines={[
          '1. 提交申请前，请确保当前账户无存续仓位、在途订单以及待审批在途资金。',
          '2. 确认申请后，账户将无法交易。',
        ]}
      />
    </SendingPage>
  );
}

/** Otherwise the next identity check would start with the ids of these codes. */
function forgetSentCodes() {
  const { accountStoreUpdateState } = useAccountStore.getState();
  accountStoreUpdateState('smsCaptchaId', '');
  accountStoreUpdateState('emailCaptchaId', '');
}
