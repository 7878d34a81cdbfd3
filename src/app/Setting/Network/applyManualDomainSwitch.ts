import { switchServer } from '@/services/servers/serverSwitch';
import { abortActiveSpeedTestProbes, markSpeedTestCompleted } from '@/services/servers/speedTestSession';
import { isSameServer } from '@/services/transport/baseUrl';
import { BUILD_SERVER } from '@/services/transport/chosenServer';

/**
 * Moves the app to the server the user has chosen; a speed test that runs has nothing more to say. Resolves to false,
 * with nothing changed, when the login is bound to its server.
 */
export async function applyManualDomainSwitch(server: { baseUrl: string; docUrl: string }): Promise<boolean> {
  abortActiveSpeedTestProbes();
  const chosen = isSameServer(server.baseUrl, BUILD_SERVER.baseUrl)
    ? BUILD_SERVER
    : { ...server, source: 'manual' as const };
  const hasSwitched = await switchServer(chosen, ({ source }) => source !== 'audit');
  if (hasSwitched) markSpeedTestCompleted();
  return hasSwitched;
}
