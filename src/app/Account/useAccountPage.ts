import { useAccountStore } from '@/stores/account';

/** The pages of the account tab, from left to right. */
export const ACCOUNT_PAGES = ['资金账户', '交易账户'] as const;

type Title = (typeof ACCOUNT_PAGES)[number];

/** Whether the account tab shows this page. Stays true while another screen covers the tab. */
export const useIsAccountPageShown = (title: Title): boolean =>
  useAccountStore(({ tabIndex }) => ACCOUNT_PAGES[tabIndex] === title);
