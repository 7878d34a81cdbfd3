import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useMerged } from '@/components/hooks/useMerged';
import { Toast } from '@/components/Toast';
import { goToOptionEnquiryListScreen } from '@/navigation/goTo';
import { leaveLater } from '@/navigation/leaving';
import { createEnquiryOrderApi } from '@/services/http/api/options';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import type { Instrument } from '@/utils/instrument';
import { smallestEnquiry } from '../minimumSize';
import { sendOptionRequest } from '../sendOptionRequest';
import { emptyEnquiry, enquiryBody, enquiryError } from './enquiry';
import { useStrategies } from './useStrategies';

/** The state of an enquiry form: about the page's instrument or, without one, about those that the customer chooses. */
export function useEnquiry(instrument?: Instrument) {
  const navigation = useNavigation();
  const [entered, change] = useMerged(emptyEnquiry);
  const entries = instrument ? { ...entered, instruments: [instrument] } : entered;
  const strategies = useStrategies();
  const withOtherRules = useAppStore((state) => state.systemConfig.systemVariable.ENABLE_OPTION_INQUIRY_OTHER_RULES);
  useEffect(() => void useAppStore.getState().getSystemConfigHandle(), []);

  /**
   * Sends the enquiry for the selected trade account. After that the list of enquiries opens, where its quotes arrive.
   */
  const submit = async (): Promise<void> => {
    const { partyId, partyName = '', partyCode } = useAccountStore.getState().trsAccountDetail;
    const error = enquiryError(entries, smallestEnquiry());
    if (error) return void Toast.info(error);
    if (!partyId || !partyCode) return void Toast.info('请先登录交易账户');
    const body = enquiryBody(entries, { options: strategies.options, party: { partyId, partyName }, withOtherRules });
    const outcome = await sendOptionRequest('enquiry', createEnquiryOrderApi(body, { account: partyCode }));
    if (outcome !== 'accepted') return undefined;
    Toast.success('询价订单创建成功');
    return leaveLater(navigation, () => goToOptionEnquiryListScreen(navigation), 800);
  };
  const resetForm = () => change(emptyEnquiry);
  return { entries, change, resetForm, strategies, withOtherRules, submit };
}

export type EnquiryInForm = ReturnType<typeof useEnquiry>;
