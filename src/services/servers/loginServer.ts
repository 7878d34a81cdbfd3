import type { AvailableServer } from '@/config/availableServers';
import { BUILD_SERVER, type CustomApiUrl, isSameChoice, replaceServer } from '@/services/transport/chosenServer';

/**
 * Some phone numbers log in to a server of their own. Follows the number as it is typed, and leaves that server again
 * when the number is another one. Only the first server with such a list counts. Resolves to whether the app has moved,
 * after which keys and pictures of the old server are worth nothing.
 */
export async function followLoginServer(phoneNumber: string, servers: readonly AvailableServer[]): Promise<boolean> {
  const server = servers.find(({ login_names }) => login_names?.length);
  if (!phoneNumber || !server) return false;
  const own: CustomApiUrl = { baseUrl: server.API_BASE_URL, docUrl: server.API_DOC_URL, source: 'audit' };
  const isListed = server.login_names?.includes(phoneNumber);
  const previous = isListed
    ? await replaceServer(own, (current) => !isSameChoice(current, own))
    : await replaceServer(BUILD_SERVER, (current) => Boolean(current.source) && current.baseUrl === own.baseUrl);
  return previous !== null && previous.baseUrl !== (isListed ? own : BUILD_SERVER).baseUrl;
}
