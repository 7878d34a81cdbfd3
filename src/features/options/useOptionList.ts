import { useIsFocused } from '@react-navigation/native';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import type { FundTopic } from '@/config/fundTopics';
import type { LoadRequest } from '@/services/http/types';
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
import { useFundChannel } from '@/stores/account/hooks';
import { usePoll } from '@/stores/realtime/usePoll';
import { refreshOptionList } from './refreshOptionList';

/** The topics by which the server reports changes. Positions have none, since their values change with the market. */
const TOPICS: Partial<Record<OptionListKind, FundTopic>> = {
  enquiries: 'OPTION_ENQUIRY_REFRESH',
  orders: 'OPTION_ORDER_REFRESH',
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
  const isInSight = useIsFocused() && isShown;
  const { loadOptionListHandle: load } = useAccountStore.getState();
  const loadInSight = (request: LoadRequest) => (isInSight ? load(kind, query, request) : undefined);

  useOnFocus(() => {
    if (isShown) void load(kind, query);
  }, `${isShown} ${key}`);
  useFundChannel({
    onEvent: ({ topic }) => {
      if (topic === TOPICS[kind]) void loadInSight({ isQuiet: true });
    },
    onGap: () => loadInSight({ isQuiet: true }),
    // Lists without a push topic have a poll of their own.
    onPoll: () => TOPICS[kind] && loadInSight({ isPoll: true }),
  });
  return { ...list, load: () => refreshOptionList(kind, query) };
}

/** Option positions with their market values, which are polled. */
export function usePositions(query: OptionQuery<'positions'>, options: ListOptions = {}) {
  const { isShown = true } = options;
  const list = useOptionList('positions', query, options);
  usePoll({
    id: 'optionPositions',
    intervalMs: 10_000,
    run: () => isShown && useAccountStore.getState().loadOptionListHandle('positions', query, { isPoll: true }),
  });
  return list;
}
