import { switchServer } from '@/services/servers/serverSwitch';
import { abortActiveSpeedTestProbes, markSpeedTestCompleted } from '@/services/servers/speedTestSession';
import { isSameServer } from '@/services/transport/baseUrl';
import { BUILD_SERVER } from '@/services/transport/chosenServer';

/**
 * Switches the app to the server that the user has chosen, and aborts a running speed test. Resolves to false without a
 * change when the login is valid on its present server only.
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
