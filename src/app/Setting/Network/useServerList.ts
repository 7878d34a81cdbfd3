import { useEffect, useState } from 'react';
import { getApiUrl, onServerChange } from '@/services/transport/chosenServer';
import { loadServerProbeListIdle, type ServerProbeItem } from './probeAvailableServers';

interface ServerList {
  /** The URL of the present server. */
  currentUrl: string;
  servers: ServerProbeItem[];
}

async function loadList(): Promise<ServerList> {
  const { baseUrl } = await getApiUrl();
  return { currentUrl: baseUrl, servers: await loadServerProbeListIdle(baseUrl) };
}

/** The list of servers. A change of server resets their probe results. */
export function useServerList() {
  const [list, setList] = useState<ServerList>({ currentUrl: '', servers: [] });
  useEffect(() => {
    const follow = () =>
      void loadList().then(setList, (error) => console.warn('[网络检测] No servers to show:', error));
    follow();
    return onServerChange(follow);
  }, []);

  const reload = async (): Promise<ServerProbeItem[]> => {
    const loaded = await loadList();
    setList(loaded);
    return loaded.servers;
  };
  const setServers = (servers: ServerProbeItem[]) => setList(({ currentUrl }) => ({ currentUrl, servers }));
  return { ...list, reload, setServers };
}
