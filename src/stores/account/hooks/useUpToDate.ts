import { createReloads, type ReloadOptions, type Reloads } from '@/stores/realtime/reloads';
import { type UpToDate, useShownReloads } from '@/stores/realtime/useReloads';
import { idText } from '@/utils/id';
import { useAccountStore } from '../store';
import { selectedPartyCode } from '../tradeAccount';

const store = useAccountStore.getState;
const ON_STATUS_CHANGE: ReloadOptions = { topics: ['ORDER_ACCOUNT_STATUS_CHANGE', 'ACCOUNT_STATUS_UPDATE'] };

/** The customer's data in the account store. Pushes that bring the new record itself are no reason to load it. */
const ofCustomer = {
  capitalStatus: createReloads(
    async (request) => (await store().getCapitalAccountStatusHandle(request)).data !== null,
    {
      topics: ['FUND_ACCOUNT_CREATE', 'FUND_ACCOUNT_REJECT'],
      hasRecord: () => store().capitalAccountStatusInfo !== null,
    },
  ),
  capitalPassword: createReloads(() => store().checkCapitalPasswordHandle()),
  capitalAccounts: createReloads((request) => store().syncCapitalAccountListHandle(request), {
    topics: ['FUND_ACCOUNT_CREATE'],
    pollMs: 10_000,
    hasRecord: () => store().capitalAccountList.length > 0,
  }),
  capitalSummary: createReloads((request) => store().syncCapitalSummaryHandle(request)),
  tradeAccounts: createReloads((request) => store().syncTradeAccountListHandle(request), {
    ...ON_STATUS_CHANGE,
    hasRecord: () => store().trsAccountList.length > 0,
  }),
  pendingTradeAccounts: createReloads(
    (request) => store().syncPendingTradeAccountListHandle(request),
    ON_STATUS_CHANGE,
  ),
} satisfies Record<string, Reloads>;

/** That of the selected trade account. */
const ofAccount = {
  accountDetail: createReloads((request) => store().getTradeAccountDetailHandle(request), {
    topics: ['ORDER_FUND_UPDATE'],
    hasRecord: () => selectedPartyCode(store()) !== '', // that of the list, with the dates of the contract
  }),
  /** The same without its funds, which change with the market. */
  permissions: createReloads(
    (request) => store().getTradeAccountDetailHandle(request, { withFunds: false }),
    ON_STATUS_CHANGE,
  ),
  positions: createReloads((request) => store().syncHoldingListHandle(request)),
  orders: createReloads((request) => store().syncEntrustedListHandle(request)),
} satisfies Record<string, Reloads>;

type Part = keyof typeof ofCustomer | keyof typeof ofAccount;

const reloadsOf = (part: Part): Reloads => ({ ...ofCustomer, ...ofAccount })[part];

/** For a refresh of the page by the customer. */
export const reloadPart = (part: Part): Promise<boolean> => reloadsOf(part).reload();

/**
 * Keeps a part of the account store up to date while the page shows it. Several components of a page may ask for the same
 * part: it is loaded once.
 */
export function useUpToDate(part: Part, { isShown = true }: { isShown?: boolean } = {}): UpToDate {
  const account = useAccountStore(selectedPartyCode);
  return useShownReloads(reloadsOf(part), { subject: part in ofAccount ? idText(account) : '', isShown });
}
