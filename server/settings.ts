/** Settings that tests change under `/__dev/settings`. */
export interface Settings {
  /** Every SMS code is 1234, every e-mail code 123456. */
  fixedCodes: boolean;
  encryption: 'rsa' | 'none';
  /** Markets trade round the clock, for daily work outside trading hours. */
  alwaysOpen: boolean;
  /** Extra quotes per second, spread over the subscribed instruments, to measure the app under load. */
  quotesPerSecond: number;
  /** Refuses all new sockets, like a network that blocks WebSockets. */
  refusesSockets: boolean;
  /** Whether swap orders are filled automatically when their price is reached, or only through `/__dev/orders`. */
  fills: 'auto' | 'manual';
  /** Makes the app hide the fees of swap orders. */
  hideCumFees: boolean;
  /**
   * Whether applications and money records are approved automatically after a few seconds, or wait for
   * `/__dev/approvals`.
   */
  approval: 'auto' | 'manual';
  /** A capital token on a trade account's path counts as the user's first trade account. */
  capitalTokenTrades: boolean;
  /** Overrides values of the system configuration that the app loads. */
  systemVariable: Record<string, unknown>;
  /** The newer app version, as `{id, appVersion, versionUpdateInfo, url, status}`; without `id` there is none. */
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
