/*
 * Feeds one shared form either from the capital accounts or from the accounts in the route, so the
 * two screens differ only in the props they pass.
 */
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { ExchangeForm } from './ExchangeForm';

/** Exchanges between the customer's capital accounts. */
export function ExchangeScreen() {
  const capital = useCapitalAccounts();
  return <ExchangeForm capital={capital} accounts={capital.accounts} fundsTitle="可兑换资金" />;
}

/** Exchanges within the selected trade account. */
export function TrsExchangeScreen() {
  const { accountList = [] } = useRoute<'TrsExchangeScreen'>().params;
  const funds = useAccountStore((state) => state.trsAccountDetail.swapFundDetail?.available);
  // Until the store has the fund details, the form gets an empty object, not undefined.
  return <ExchangeForm accounts={accountList} fundsTitle="当前资金" funds={funds ?? {}} />;
}
