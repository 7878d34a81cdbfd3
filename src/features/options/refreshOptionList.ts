import { REFRESH_FAILED_TEXT, tellLoadFailure } from '@/components/requests/tellFailure';
import { type OptionListKind, type OptionQuery, useAccountStore } from '@/stores/account';

/** Reloads a list of the selected trade account's options for the customer, with a toast on failure. */
export async function refreshOptionList<Kind extends OptionListKind>(
  kind: Kind,
  query: OptionQuery<Kind>,
): Promise<void> {
  const failure = await useAccountStore.getState().loadOptionListHandle(kind, query);
  if (failure) tellLoadFailure(failure, failure.refusal || REFRESH_FAILED_TEXT);
}
