import {
  type OptionList,
  type OptionListKind,
  type OptionQuery,
  type OptionRow,
  optionListKey,
  optionListOf,
  selectedPartyCode,
  useAccountStore,
} from '@/stores/account';
import type { ReloadOptions } from '@/stores/realtime/reloads';
import { useReloads } from '@/stores/realtime/useReloads';
import { refreshOptionList } from './refreshOptionList';

/** How the server tells of changes. The values of positions change with the market, without a push. */
const UPDATES: Record<OptionListKind, ReloadOptions> = {
  enquiries: { topics: ['OPTION_ENQUIRY_REFRESH'] },
  orders: { topics: ['OPTION_ORDER_REFRESH'] },
  positions: { topics: ['OPTION_ORDER_REFRESH'], pollMs: 10_000 },
};

interface ListOptions {
  /** False while the list's part of the screen is hidden. */
  isShown?: boolean;
}

/**
 * A list of the selected trade account's options, kept up to date while it is visible. `load` is for a refresh by the
 * customer: it shows a toast on failure.
 */
export function useOptionList<Kind extends OptionListKind>(
  kind: Kind,
  query: OptionQuery<Kind>,
  { isShown = true }: ListOptions = {},
): OptionList<OptionRow<Kind>> & { load: () => Promise<void> } {
  const list = useAccountStore((state) => optionListOf(state, kind, query));
  // Changes with the account, and at midnight in China.
  const key = useAccountStore((state) => optionListKey(kind, selectedPartyCode(state), query));
  const { loadOptionListHandle } = useAccountStore.getState();
  useReloads(async (request) => (await loadOptionListHandle(kind, query, request)) === undefined, {
    subject: key,
    isShown,
    ...UPDATES[kind],
  });
  return { ...list, load: () => refreshOptionList(kind, query) };
}
