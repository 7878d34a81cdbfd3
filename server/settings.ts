/** Switches that tests turn under `/__dev/settings`. */
export interface Settings {
  /** Every SMS code is 1234, every e-mail code 123456. */
  fixedCodes: boolean;
  encryption: 'rsa' | 'none';
  /** Markets trade round the clock, for daily work outside trading hours. */
  alwaysOpen: boolean;
  /** Applications and money records pass by themselves after a few seconds, or wait for `/__dev/approvals`. */
  approval: 'auto' | 'manual';
  /** A capital token on a trade account's path counts as the user's first trade account. */
  capitalTokenTrades: boolean;
  /** Laid over the system configuration that the app loads. */
  systemVariable: Record<string, unknown>;
  /** A newer app version on offer, as `{id, appVersion, versionUpdateInfo, url, status}`; without `id` there is none. */
  latestVersion: Record<string, unknown>;
  /** Shown above the trade accounts until the user closes it. */
  settlementAlert: string;
}

export const defaultSettings: Settings = {
  fixedCodes: false,
  encryption: 'rsa',
  alwaysOpen: true,
  approval: 'auto',
  capitalTokenTrades: false,
  systemVariable: {},
  latestVersion: {},
  settlementAlert: '',
};
