/*
 * Writes who uses the app, for which client and from which build into the Sentry scope, so that
 * later events carry it. `writeContexts` covers the parts that change while the app runs and takes
 * either part alone; `writeBuildContext` needs no input.
 */
import { setContext, setTag, setUser } from '@sentry/react-native';
import { CURRENT_VERSION, VERSION_BUILD_INFO, type VersionBuildInfo } from '@/config/buildSettings';

/** What every report says about its sender. */
export interface TrackedContext {
  user?: { username?: string; name?: string; email?: string };
  /** The client firm. */
  clientId?: string;
}

/**
 * An absent part keeps what was written before. An empty `clientId` differs from undefined: it
 * removes the `app_system` context and blanks the tag.
 */
export function writeContexts({ user, clientId }: TrackedContext): void {
  if (user) writeUser(user);
  if (clientId === undefined) return;
  setContext('app_system', clientId ? { client_id: clientId } : null);
  setTag('client_id', clientId);
}

function writeUser(user: NonNullable<TrackedContext['user']>): void {
  // The server may send a number, and a failing `trim` here would make the login fail.
  const [id, name, email] = [user.username, user.name, user.email].map((text) => String(text ?? '').trim());
  // Without a usable username the user counts as logged out, even when a name or an email came
  // along.
  if (!id) {
    setUser(null);
    setContext('app_user', { logged_in: false });
    return;
  }
  setUser({ id, username: id, ...(email && { email }) });
  setContext('app_user', {
    logged_in: true,
    username: id,
    ...(name && { name }),
    ...(email && { login_email: email }),
  });
}

export function writeBuildContext(): void {
  const build: Partial<VersionBuildInfo> = VERSION_BUILD_INFO ?? {};
  const { version = CURRENT_VERSION ?? '', commitHash = '', branch = '', buildTime = '', buildNumber = '' } = build;
  setContext('build', { version, commitHash, branch, buildTime, buildNumber });
  if (commitHash) setTag('build.commit', commitHash.slice(0, 12));
  if (branch) setTag('build.branch', branch);
  if (buildNumber) setTag('build.number', buildNumber);
}
