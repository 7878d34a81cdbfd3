import { MANAGER, MANAGER_V1 } from '@/services/transport/paths';
import { FILE_TIMEOUT_MS, getFixed, post, postFixed } from './endpoint';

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

/** One record of the app's own log, with the server's names. Times are ISO texts in UTC. */
export interface LogUploadRecord {
  logLEVEL: 'INFO' | 'ERROR';
  /** The service whose answer the record is about. */
  serviceName: string;
  method: string;
  pageName: string;
  operationType: string;
  paramIn: string;
  paramOut: string;
  responseTime: number;
  username: string;
  detail: string;
  opTime: string;
  extSrc: string;
  ip: string;
  ipDistrict: string;
  otherInfo: Record<string, unknown>;
  attentionInformation: string;
  exceptionInformation: string;
  /** False for a failure. */
  result: boolean;
}

export const getSystemConfigApi = getFixed<SystemConfigAnswer>(`${MANAGER}/system-config/list`, 'public');
export const heartBeatApi = getFixed(`${MANAGER}/heartbeat`);
/** Tells the server that the app came back to the foreground. */
export const reportForegroundApi = getFixed(`${MANAGER}/turnFront`);
export const getAppLatestVersionApi = post<
  { appType: 'android'; appVersionCode: number; appVersion: string },
  AppVersionAnswer
>(`${MANAGER}/appVersion/getLatestVersion`, 'public');
export const getSettlementInfoApi = getFixed<{ TRS_SETTLEMENT_ALERT?: string }>(`${MANAGER}/system-config/list-alert`);
export const closeSettlementInfoApi = postFixed(`${MANAGER}/system-config/close-alert`);
/** Up to 10 MB go out. */
export const pushLogApi = post<LogUploadRecord[]>(`${MANAGER_V1}/log/pushLog`, 'public', (body) => ({
  body,
  timeoutMs: FILE_TIMEOUT_MS,
}));
