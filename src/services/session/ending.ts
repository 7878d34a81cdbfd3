import { removeAllExcept } from '@/platform/storage';
import type { Id } from '@/utils/id';
import type { Remover } from '@/utils/types';
import { forgetCurrentTradeAccount } from './currentTradeAccount';
import { KEPT_AT_FORCED_LOGOUT } from './keepLists';
import { forcedLogout, loginFlags } from './loginFlags';
import { forgetLogins, isStored, type Login, saveLogins } from './logins';
import { endTradeLogin } from './tradeAccounts';
import type { LoginOwner } from './types';

type Handler<Argument> = (argument: Argument) => void | Promise<void>;

const endHandlers = new Set<Handler<void>>();
const expiryHandlers = new Set<Handler<LoginOwner>>();

/**
 * Called whenever the app user's login ends, for any reason: other modules then clear their data of it. The key-value
 * store is wiped once all handlers are done.
 */
export const onSessionEnded = (handler: Handler<void>): Remover => register(endHandlers, handler);

/**
 * Called after a login has expired and could not be refreshed: tell the user and open the login page. For a trade
 * account only when it was the selected one.
 */
export const onLoginExpired = (handler: Handler<LoginOwner>): Remover => register(expiryHandlers, handler);

let ending: Promise<void> | undefined;

/** Resolves once no logout is pending, so that a new login can't be deleted with the old one. */
export async function endingFinished(): Promise<void> {
  await undefined; // handlers that `endSession` calls synchronously run before `ending` is set
  await ending?.catch(() => {});
}

/**
 * Ends the app user's login and those of all trade accounts. The tokens are gone from memory at once; then the secure
 * store, the handlers and the key-value store (except `keptKeys`) follow. Rejects when something could not be removed.
 */
export function endSession(keptKeys: readonly string[]): Promise<void> {
  ending ??= end(keptKeys).finally(() => {
    ending = undefined;
  });
  return ending;
}

/** The end of a login that the server has forced. */
export const clearStorage = (): Promise<void> => endSession(KEPT_AT_FORCED_LOGOUT);

async function end(keptKeys: readonly string[]): Promise<void> {
  forgetLogins();
  const results = await Promise.allSettled([
    saveLogins(),
    forgetCurrentTradeAccount(),
    tell(endHandlers, undefined).then(() => removeAllExcept(keptKeys)),
  ]);
  for (const result of results) if (result.status === 'rejected') throw result.reason;
}

let redirecting: Promise<void> | undefined;
let tradeExpiries: Promise<unknown> = Promise.resolve();

/** Resolves once the user has been told of all expired logins, so that the caller's own message comes after those. */
export const expiriesTold = async (): Promise<void> => void (await Promise.allSettled([redirecting, tradeExpiries]));

/**
 * Ends a login that can't be refreshed; `undefined` stands for the app user's missing login. Does nothing while a login
 * page or a forced logout is on screen, for a login that has already ended, and during another logout.
 */
export function expireLogin(login: Login | undefined): void {
  if (loginFlags.get('nowInLoginPage') || forcedLogout() || ending || redirecting) return;
  if (login && !isStored(login)) return;
  const owner = login?.owner ?? 'capital';
  if (owner !== 'capital') {
    tradeExpiries = Promise.allSettled([tradeExpiries, expireTradeLogin(owner)]);
    return;
  }
  redirecting = expireSession().finally(() => {
    redirecting = undefined;
  });
}

async function expireSession(): Promise<void> {
  await clearStorage().catch((error) => console.error('[session] The ended login could not be cleared away:', error));
  await tell(expiryHandlers, 'capital');
}

async function expireTradeLogin(owner: { partyCode: Id }): Promise<void> {
  const wasSelected = await endTradeLogin(owner.partyCode);
  if (wasSelected) await tell(expiryHandlers, owner);
}

function register<Argument>(handlers: Set<Handler<Argument>>, handler: Handler<Argument>): Remover {
  const registration: Handler<Argument> = (argument) => handler(argument); // so that a handler can be registered twice
  handlers.add(registration);
  return () => void handlers.delete(registration);
}

/** A handler that fails must not stop the others. */
async function tell<Argument>(handlers: Set<Handler<Argument>>, argument: Argument): Promise<void> {
  await Promise.all(
    [...handlers].map(async (handler) => {
      try {
        await handler(argument);
      } catch (error) {
        console.error('[session] A handler of the ended login failed:', error);
      }
    }),
  );
}
