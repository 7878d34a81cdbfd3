import type { AvailableServer } from '@/config/availableServers';
import { SPEED_TEST_TIMEOUT_MS } from '@/services/servers/constants';
import { getTokenToTry, type ProbeAnswer, probeServer } from '@/services/servers/serverProbe';
import { BUILD_SERVER, getApiUrl, getAvailableServers } from '@/services/transport/chosenServer';
import { NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS } from './constants';

export type ServerProbeStatus = 'idle' | 'probing' | 'reachable' | 'slow' | 'timeout' | 'unreachable';

export interface ServerProbeItem {
  /** Without trailing slashes; also the key of the row. */
  baseUrl: string;
  status: ServerProbeStatus;
  durationMs: number | null;
}

/** The present server, the build's own and the listed ones, without duplicates. */
export function mergeServerProbeList(inUse: string, availableServers: readonly AvailableServer[]): ServerProbeItem[] {
  const urls = [inUse, BUILD_SERVER.baseUrl, ...availableServers.map(({ API_BASE_URL }) => API_BASE_URL)];
  const keys = new Set(urls);
  keys.delete('');
  return [...keys].map((baseUrl) => ({ baseUrl, status: 'idle', durationMs: null }));
}

export const loadServerProbeListIdle = async (inUse: string): Promise<ServerProbeItem[]> =>
  mergeServerProbeList(inUse, await getAvailableServers());

/** Probes all servers in parallel. With a login, also checks that each accepts its token. */
export async function probeServerList(
  items: readonly ServerProbeItem[],
  signal: AbortSignal,
  onProgress: (items: ServerProbeItem[]) => void,
): Promise<ServerProbeItem[]> {
  const token = await getTokenToTry();
  const list: ServerProbeItem[] = items.map(({ baseUrl }) => ({ baseUrl, status: 'probing', durationMs: null }));
  onProgress([...list]);
  await Promise.all(
    list.map(async ({ baseUrl }, index) => {
      const answer = await probeServer(baseUrl, { token, signal, timeoutMs: NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS });
      list[index] = { baseUrl, ...judge(answer) };
      onProgress([...list]);
    }),
  );
  return list;
}

function judge({ ok, failure, durationMs }: ProbeAnswer): Omit<ServerProbeItem, 'baseUrl'> {
  if (!ok) return { status: failure === 'timeout' ? 'timeout' : 'unreachable', durationMs: null };
  return { status: durationMs <= SPEED_TEST_TIMEOUT_MS ? 'reachable' : 'slow', durationMs };
}

const statusTexts = { idle: '未检测', probing: '检测中…', timeout: '超时', unreachable: '无法连接' };

export function formatServerProbeStatus({ status, durationMs }: ServerProbeItem): string {
  if (status === 'reachable' || status === 'slow') return formatMilliseconds(durationMs);
  return statusTexts[status];
}

export const formatMilliseconds = (milliseconds: number | null | undefined): string =>
  milliseconds === null || milliseconds === undefined ? '—' : `${milliseconds} ms`;

/** The URL for documents that belongs to a server. */
export async function resolveServerDocUrl(baseUrl: string): Promise<string> {
  const listed = (await getAvailableServers()).find(({ API_BASE_URL }) => API_BASE_URL === baseUrl);
  if (listed) return listed.API_DOC_URL;
  const inUse = await getApiUrl();
  return [BUILD_SERVER, inUse].find((server) => server.baseUrl === baseUrl)?.docUrl ?? baseUrl;
}
