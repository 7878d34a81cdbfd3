import { useAccountStore } from '@/stores/account';

/**
 * Call it at a press: the result says whether the customer is still on the page where they pressed. The account tab has two
 * of them, and what a press on one of them asked for must not open over the other.
 */
export function watchPage(navigation: { isFocused: () => boolean }): () => boolean {
  const { tabIndex } = useAccountStore.getState();
  return () => navigation.isFocused() && useAccountStore.getState().tabIndex === tabIndex;
}
