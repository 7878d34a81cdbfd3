import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { LoadRequest } from '@/services/http/types';
import type { FundEvent } from '@/services/realtime/frames';
import { useAccountStore } from '@/stores/account';
import { useFundChannel } from '@/stores/account/hooks';

/** The pages of the account tab, from left to right. */
export const ACCOUNT_PAGES = ['资金账户', '交易账户'] as const;

type Title = (typeof ACCOUNT_PAGES)[number];

/** Whether the account tab shows this page. Stays true while another screen covers the tab. */
export const useIsAccountPageShown = (title: Title): boolean =>
  useAccountStore(({ tabIndex }) => ACCOUNT_PAGES[tabIndex] === title);

interface AccountPage {
  title: Title;
  /**
   * Called whenever the page becomes visible. While it is visible, also after the live channel may have missed events,
   * and as a poll without that channel.
   */
  load: (request: LoadRequest) => unknown;
  /** Called for every event, after the account store was updated. */
  onEvent?: (event: Readonly<FundEvent>) => void;
}

/** Keeps a page of the account tab up to date. Returns whether it is visible. */
export function useAccountPage({ title, load, onEvent }: AccountPage): boolean {
  const isShown = useIsAccountPageShown(title);
  const isInSight = useIsFocused() && isShown;
  const loadAnew = useEffectEvent(load);
  useEffect(() => {
    if (isInSight) void loadAnew({});
  }, [isInSight]);
  useFundChannel({
    onEvent,
    onGap: () => isInSight && load({ isQuiet: true }),
    onPoll: () => isInSight && load({ isPoll: true }),
  });
  return isInSight;
}
