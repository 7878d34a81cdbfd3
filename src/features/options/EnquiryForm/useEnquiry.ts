/*
 * Joins the entries, the offered structures and the sending into one object for the form and its
 * bar. Partial changes are merged into the entries, which are then filtered and completed at each
 * render; `submit` checks and sends this derived version. It looks for stale choices, then for
 * mistakes, then for an account, and each refusal shows a toast and sends nothing.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { Toast } from '@/components/Toast';
import { goToOptionEnquiryListScreen } from '@/navigation/goTo';
import { leaveLater } from '@/navigation/leaving';
import type { TradeParty } from '@/services/http/api/accounts';
import { createEnquiryOrderApi, type EnquiryOrderBody } from '@/services/http/api/options';
import { sessionNumber } from '@/services/session';
import { useAppStore } from '@/stores/app';
import type { Id } from '@/utils/id';
import type { Instrument } from '@/utils/instrument';
import { smallestEnquiry } from '../minimumSize';
import { sendOptionRequest } from '../sendOptionRequest';
import { emptyEnquiry, enquiryBody, enquiryError } from './enquiry';
import { useStrategies } from './useStrategies';

/** The state of an enquiry form: about the page's instrument or, without one, about those that the customer chooses. */
export function useEnquiry(instrument?: Instrument) {
  const navigation = useNavigation();
  // On the page of X.SH this is `option enquiry X.SH`, so that another page for it can find the
  // request. Forms without an instrument share one subject.
  const subject = `option enquiry ${instrument?.instrumentId ?? ''}`;
  const [entered, change] = useMerged(emptyEnquiry);
  const strategies = useStrategies();
  // The server's list may arrive, without some of the cached structures, after the customer has chosen.
  const offered = entered.strategies.filter((id) => strategies.options.some(({ value }) => value === id));
  // Later spreads win: the filtered structures replace the entered ones, and the page's instrument
  // replaces the chosen list.
  const entries = { ...entered, strategies: offered, ...(instrument && { instruments: [instrument] }) };
  const withOtherRules = useAppStore((state) => state.systemConfig.systemVariable.ENABLE_OPTION_INQUIRY_OTHER_RULES);
  useEffect(() => void useAppStore.getState().getSystemConfigHandle(), []);

  /** After an accepted enquiry the list of enquiries opens, where its quotes arrive. */
  const send = async (body: EnquiryOrderBody, account: Id): Promise<void> => {
    const outcome = await sendTracked({ subject, session: sessionNumber() }, () =>
      sendOptionRequest('enquiry', createEnquiryOrderApi(body, { account })),
    );
    // With another outcome the page stays open and keeps its entries.
    if (outcome !== 'accepted') return undefined;
    Toast.success('询价订单创建成功');
    return leaveLater(navigation, () => goToOptionEnquiryListScreen(navigation), 800);
  };
  const { run: submit, pending } = usePendingAction((party: TradeParty | undefined) => {
    // With one of two chosen structures gone, 1 < 2: the customer has to look again, instead of
    // sending fewer structures than were chosen. Writing `offered` back makes the lengths equal,
    // so that the next submit gets past this check.
    if (offered.length < entered.strategies.length) {
      change({ strategies: offered });
      return Toast.info('结构列表已更新，请核对后重新提交');
    }
    const error = enquiryError(entries, smallestEnquiry());
    if (error) return Toast.info(error);
    // Comes after the validation, so that mistakes in the form are reported before a login is
    // asked for.
    if (!party) return Toast.info('请先登录交易账户');
    // `partyCode` selects the account for the request, while the body names it by `partyId`.
    return send(enquiryBody(entries, { options: strategies.options, party, withOtherRules }), party.partyCode);
  });
  const isEarlierUnderWay = useIsEarlierUnderWay(subject, { pending });
  return { entries, change, strategies, withOtherRules, submit, pending, isEarlierUnderWay };
}

export type EnquiryInForm = ReturnType<typeof useEnquiry>;
