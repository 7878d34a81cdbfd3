/** The settings as the server may send them: flags also as numbers or texts. */
export type TrackingVariables = { [Name in 'SENTRY_ENABLED' | 'SENTRY_DSN' | 'clientId']?: unknown };

/** Where failures are reported; undefined while the server doesn't want them. */
export function resolveSentryFromSystemVariable(variables: TrackingVariables): string | undefined {
  const dsn = String(variables.SENTRY_DSN ?? '').trim();
  return isOn(variables.SENTRY_ENABLED) && isValidSentryDsn(dsn) ? dsn : undefined;
}

const isOn = (flag: unknown) => ['true', '1'].includes(String(flag).trim().toLowerCase());

/** The path names the project, so there must be one. */
function isValidSentryDsn(dsn: string): boolean {
  try {
    const { protocol, hostname, pathname } = new URL(dsn);
    return /^https?:$/.test(protocol) && hostname !== '' && pathname.length > 1;
  } catch {
    return false;
  }
}
