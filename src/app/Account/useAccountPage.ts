import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { FundEvent } from '@/services/realtime/frames';
import { type QuietRequest, useAccountStore } from '@/stores/account';
import { useFundChannel } from '@/stores/account/hooks';

/** The pages of the account tab, in their order. */
export const ACCOUNT_PAGES = ['资金账户', '交易账户'] as const;

type Title = (typeof ACCOUNT_PAGES)[number];

/** Whether a page is the one that the account tab shows, also while another screen covers the tab. */
export const useIsAccountPageShown = (title: Title): boolean =>
  useAccountStore(({ tabIndex }) => ACCOUNT_PAGES[tabIndex] === title);

interface AccountPage {
  title: Title;
  /** Whenever the page comes into sight, and there after a time in which the live channel has missed something. */
  load: (request: QuietRequest) => unknown;
  /** Hears of every event once the account store has taken it in. */
  onEvent?: (event: Readonly<FundEvent>) => void;
}

/** Keeps a page of the account tab up to date. Gives whether it is in sight. */
export function useAccountPage({ title, load, onEvent }: AccountPage): boolean {
  const isShown = useIsAccountPageShown(title);
  const isInSight = useIsFocused() && isShown;
  const loadAnew = useEffectEvent(load);
  useEffect(() => {
    if (isInSight) void loadAnew({});
  }, [isInSight]);
  useFundChannel({
    onEvent,
    onGap: (request) => isInSight && load(request),
  });
  return isInSight;
}
