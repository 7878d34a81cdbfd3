/** Switches that tests turn under `/__dev/settings`. */
export interface Settings {
  /** Every SMS code is 1234, every e-mail code 123456. */
  fixedCodes: boolean;
  encryption: 'rsa' | 'none';
  /** Markets trade round the clock, for daily work outside trading hours. */
  alwaysOpen: boolean;
  /** Extra quotes per second, spread over the subscribed instruments, to measure the app under load. */
  quotesPerSecond: number;
  /** Refuses every new socket, as a network does that lets none through. */
  refusesSockets: boolean;
  /** Swap orders trade by themselves when their price is reached, or only through `/__dev/orders`. */
  fills: 'auto' | 'manual';
  /** The app leaves out the fees of swap orders. */
  hideCumFees: boolean;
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
  quotesPerSecond: 0,
  refusesSockets: false,
  fills: 'auto',
  hideCumFees: false,
  approval: 'auto',
  capitalTokenTrades: false,
  systemVariable: {},
  latestVersion: {},
  settlementAlert: '',
};
