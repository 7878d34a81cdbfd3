import { type CustomApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { startPostSwitch401Monitor } from './postSwitchMonitor';
import { getLoginToken } from './serverProbe';
import { resetAllSlowRound } from './slowNetwork';

/** Moves the app to another server, if what is chosen at that moment may be replaced. Resolves to whether it did. */
export async function switchServer(
  chosen: CustomApiUrl,
  mayReplace: (current: CustomApiUrl) => boolean,
): Promise<boolean> {
  const previous = await replaceServer(chosen, { mayReplace });
  if (!previous) return false;
  resetAllSlowRound();
  if (await getLoginToken()) startPostSwitch401Monitor({ previous, chosen });
  return true;
}
