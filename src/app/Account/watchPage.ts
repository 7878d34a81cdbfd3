import { useAccountStore } from '@/stores/account';

/**
 * Call it at a press. The returned function tells whether the customer is still on the same page, before the result of
 * a request opens something. The two pages of the account tab count as different.
 */
export function watchPage(navigation: { isFocused: () => boolean }): () => boolean {
  const { tabIndex } = useAccountStore.getState();
  return () => navigation.isFocused() && useAccountStore.getState().tabIndex === tabIndex;
}
