import { type CustomApiUrl, replaceServer } from '@/services/transport/chosenServer';
import { DOMAIN_WS_RECONNECT_DELAY_MS } from './constants';
import { domainEvents } from './domainEvents';
import { startPostSwitch401Monitor } from './postSwitchMonitor';
import { getLoginToken } from './serverProbe';
import { resetAllSlowRound } from './slowNetwork';

/** Moves the app to another server, if what is chosen at that moment may be replaced. Resolves to whether it did. */
export async function switchServer(
  chosen: CustomApiUrl,
  mayReplace: (current: CustomApiUrl) => boolean,
): Promise<boolean> {
  const previous = await replaceServer(chosen, mayReplace);
  if (!previous) return false;
  domainEvents.emitDomainChanged({
    oldBaseUrl: previous.baseUrl,
    newBaseUrl: chosen.baseUrl,
    reconnectDelayMs: DOMAIN_WS_RECONNECT_DELAY_MS,
    cause: chosen.source === 'speedTest' ? 'speedTest' : 'manual',
  });
  resetAllSlowRound();
  if (await getLoginToken()) startPostSwitch401Monitor({ previous, chosen });
  return true;
}
