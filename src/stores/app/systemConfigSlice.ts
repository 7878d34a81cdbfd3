import { parseTipsToMap, readSystemVariables } from '@/config/readSystemVariables';
import {
  INIT_SYSTEM_CONFIG,
  mergeSystemConfigVariable,
  SYSTEM_CONFIG_STORAGE_KEY,
  type SystemConfig,
  type SystemVariable,
} from '@/config/systemConfig';
import { readJson, writeJson } from '@/platform/storage';
import { getSystemConfigApi } from '@/services/http/api/system';
import type { AppSlice } from './types';

const FRESH_MS = 10_000;

/**
 * When to send a request: "unlessFresh" not if the last one was a moment ago; "overtaking" even while another is
 * running, since a server that the app has left may never respond.
 */
type Urgency = 'unlessFresh' | 'always' | 'overtaking';

export interface SystemConfigSlice {
  systemConfig: SystemConfig;
  /** Restores the stored configuration. Runs once: later calls share the first one's promise. */
  initSystemConfig: () => Promise<void>;
  /** Loads the configuration from the server; by default not while another request is running or shortly after one. */
  getSystemConfigHandle: (urgency?: Urgency) => Promise<void>;
}

export const createSystemConfigSlice: AppSlice<SystemConfigSlice> = (set, get) => {
  let restored: Promise<void> | undefined;
  let underWay: object | undefined;

  async function restore() {
    const stored = await readJson<Partial<SystemConfig>>(SYSTEM_CONFIG_STORAGE_KEY, {});
    const { systemVariable, fetchTime } = stored;
    if (!isFilled(systemVariable)) return;
    // An older version of the app may have stored it, without the newer settings.
    const tips = parseTipsToMap(systemVariable.tips);
    set({
      systemConfig: { systemVariable: { ...INIT_SYSTEM_CONFIG.systemVariable, ...systemVariable, tips }, fetchTime },
    });
  }

  async function load(urgency: Urgency, isNewest: () => boolean) {
    await get().initSystemConfig(); // first, so that the stored configuration can't overwrite the loaded one
    if (urgency === 'unlessFresh' && isFresh(get().systemConfig)) return;
    const { data } = await getSystemConfigApi();
    const received = data?.systemVariable;
    if (!isFilled(received) || !isNewest()) return;
    const previous = get().systemConfig.systemVariable;
    const systemVariable = mergeSystemConfigVariable(received, readSystemVariables(received, previous), previous);
    const systemConfig = { systemVariable, fetchTime: Date.now() };
    // Written before the state changes: subscribers read the server list from the storage, which runs calls on one key
    // in order.
    writeJson(SYSTEM_CONFIG_STORAGE_KEY, systemConfig).catch((error) =>
      console.warn('The system configuration was not kept:', error),
    );
    set({ systemConfig });
  }

  return {
    systemConfig: INIT_SYSTEM_CONFIG,
    initSystemConfig: () => {
      restored ??= restore();
      return restored;
    },
    getSystemConfigHandle: async (urgency = 'unlessFresh') => {
      if (underWay && urgency !== 'overtaking') return;
      const mine = {};
      underWay = mine;
      try {
        await load(urgency, () => underWay === mine);
      } finally {
        if (underWay === mine) underWay = undefined;
      }
    },
  };
};

const isFilled = (value: unknown): value is Record<string, unknown> & Partial<SystemVariable> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && Object.keys(value).length > 0;

/** A time in the future was stored while the phone's clock was wrong, so it counts as old. */
function isFresh({ fetchTime = 0 }: SystemConfig) {
  const age = Date.now() - fetchTime;
  return age >= 0 && age <= FRESH_MS;
}
