import { getFixed, post, postFixed } from './endpoint';
import { MANAGER } from './paths';

/** `systemVariable` is the server's configuration as it comes: config/ reads, checks and completes it. */
export interface SystemConfigAnswer {
  systemVariable?: Record<string, unknown>;
}

/** Without an `id` there is no newer version. */
export interface AppVersionAnswer {
  id?: string;
  appVersion?: string;
  versionUpdateInfo?: string;
  url?: string;
  status?: 'NORMAL' | 'EMERGENCY';
}

export const getSystemConfigApi = getFixed<SystemConfigAnswer>(`${MANAGER}/system-config/list`, 'public');
export const heartBeatApi = getFixed(`${MANAGER}/heartbeat`);
/** Tells the server that the app came back to the foreground. */
export const turnFrontApi = getFixed(`${MANAGER}/turnFront`);
export const getAppLatestVersionApi = post<
  { appType: 'android'; appVersionCode: number; appVersion: string },
  AppVersionAnswer
>(`${MANAGER}/appVersion/getLatestVersion`, 'public');
export const getSettlementInfoApi = getFixed<{ TRS_SETTLEMENT_ALERT?: string }>(`${MANAGER}/system-config/list-alert`);
export const closeSettlementInfoApi = postFixed(`${MANAGER}/system-config/close-alert`);
