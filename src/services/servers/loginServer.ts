import type { AvailableServer } from '@/config/availableServers';
import { isSameServer } from '@/services/transport/baseUrl';
import { BUILD_SERVER, type CustomApiUrl, isSameChoice, replaceServer } from '@/services/transport/chosenServer';

/**
 * Some phone numbers must log in to a server of their own (`login_names`). Call it when the typed number changes: it
 * switches to that server, and back for other numbers. Only the first server with such a list counts.
 */
export async function followLoginServer(phoneNumber: string, servers: readonly AvailableServer[]): Promise<void> {
  const server = servers.find(({ login_names }) => login_names?.length);
  if (!phoneNumber || !server) return;
  const own: CustomApiUrl = { baseUrl: server.API_BASE_URL, docUrl: server.API_DOC_URL, source: 'audit' };
  const isListed = server.login_names?.includes(phoneNumber);
  if (isListed) {
    await replaceServer(own, { mayReplace: (current) => !isSameChoice(current, own) });
  } else {
    const isOwn = ({ source, baseUrl }: CustomApiUrl) => Boolean(source) && isSameServer(baseUrl, own.baseUrl);
    await replaceServer(BUILD_SERVER, { mayReplace: isOwn, cause: 'audit' });
  }
}
