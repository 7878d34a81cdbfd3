/*
 * Adds the routes under "/__dev", through which a test reads and changes the state of the running
 * server: recorded requests, response rules, sockets, logins, settings, the clock and approvals.
 * Handlers check the words of an order before they act on it, so a refused order changes nothing.
 * They read `server.context` anew on each call, because a reset puts another context in its place;
 * a context kept in a variable outside the handlers would go stale.
 */
import type { FastifyInstance } from 'fastify';
import type { Server } from './app';
import { type ChannelName, SOCKET_ACTIONS, type SocketOrder } from './channels';
import { sentCodes } from './codes';
import { demandWord, refuse } from './refusal';
import type { Settings } from './settings';
import type { Rule } from './traffic';

/**
 * `TokenOrder` takes its type from this list, so the type and the check at run time can't drift
 * apart. The check is needed because the body type means nothing once the request arrives.
 */
const TOKEN_ACTIONS = ['expire', 'revoke', 'otherDevice', 'accountChanged'] as const;
/**
 * The compiler refuses a wrong name here but doesn't notice an absent one: a new channel must be
 * added by hand, or its orders are refused.
 */
const CHANNELS: readonly ChannelName[] = ['quotes', 'fund', 'notification'];

interface TokenOrder {
  action: (typeof TOKEN_ACTIONS)[number];
  /** Only the login of this capital or trade account; by default all logins. */
  partyCode?: string;
}

interface Decision {
  id: string;
  action: 'approve' | 'reject';
  reason?: string;
}

/** The control interface for tests. Unknown values are refused, so that a test with a typo fails. */
export function addDevControl(app: FastifyInstance, server: Pick<Server, 'context' | 'reset'>) {
  app.get('/__dev/requests', async () => server.context.traffic.requests);
  app.delete('/__dev/requests', async () => {
    // Puts a new array in place of the old one, so a reference taken earlier keeps the old
    // entries.
    server.context.traffic.requests = [];
    return {};
  });

  app.get('/__dev/rules', async () => server.context.traffic.rules);
  app.post<{ Body: Rule }>('/__dev/rules', async ({ body }) => {
    // The optional chaining also covers a request without a body or path: the result is undefined,
    // and the rule is refused like one for "orders" without its leading slash.
    if (!body?.path?.startsWith('/')) refuse(400, 'A rule needs the whole path it is for.');
    server.context.traffic.rules.push({ ...body });
    return {};
  });
  app.delete('/__dev/rules', async () => {
    server.context.traffic.rules = [];
    return {};
  });

  app.get('/__dev/sockets', async () => server.context.channels.list());
  app.post<{ Body: SocketOrder }>('/__dev/sockets', async ({ body }) => {
    demandWord('channel', body.channel, CHANNELS);
    demandWord('action', body.action, SOCKET_ACTIONS);
    return { sockets: server.context.channels.disturb(body) };
  });

  app.get('/__dev/codes', async () =>
    sentCodes(server.context).map(({ kind, to, id, code, purpose }) => ({ kind, to, id, code, purpose })),
  );

  app.post<{ Body: TokenOrder }>('/__dev/tokens', async ({ body }) => {
    demandWord('action', body.action, TOKEN_ACTIONS);
    const { partyCode } = body;
    // Without a party code the condition holds for every party; with "CAP1" it holds only for the
    // party of that code.
    server.context.sessions.disturb(body.action, (party) => !partyCode || party.partyCode === partyCode);
    return {};
  });

  app.get('/__dev/settings', async () => server.context.settings);
  app.post<{ Body: Partial<Settings> }>('/__dev/settings', async ({ body }) => {
    const { settings } = server.context;
    // All names are checked before the first value is assigned, so one unknown name leaves every
    // setting as it was.
    for (const name of Object.keys(body)) demandWord('setting', name, Object.keys(settings));
    // Changes the existing object instead of replacing it, since `createContext` gave the same
    // object to `Approvals`, which would otherwise keep the old values.
    return Object.assign(settings, body);
  });

  app.get('/__dev/clock', async () => ({ now: server.context.clock.now(), text: server.context.clock.dateTime() }));
  /** `now` as epoch milliseconds, or as a text with its time zone, "2026-03-02T10:00:00+08:00". */
  app.post<{ Body: { now: number | string } }>('/__dev/clock', async ({ body }) => {
    // A text with an offset means the same moment everywhere: "2026-03-02T10:00:00+08:00" is 02:00
    // UTC. A date and time without one would be read in the time zone of the machine. Unreadable
    // text gives NaN, which is refused before the clock is touched.
    const now = new Date(body.now).getTime();
    if (Number.isNaN(now)) refuse(400, `"${body.now}" is no time.`);
    server.context.clock.set(now);
    return { now, text: server.context.clock.dateTime() };
  });

  app.get('/__dev/approvals', async () => server.context.approvals.list());
  app.post<{ Body: Decision }>('/__dev/approvals', async ({ body }) => {
    demandWord('action', body.action, ['approve', 'reject']);
    if (!server.context.approvals.decide(body.id, body.action, body.reason))
      refuse(404, `Nothing waits under "${body.id}".`);
    return {};
  });

  app.post<{ Body: { seed?: number } | null }>('/__dev/reset', async ({ body }) => {
    // The body may be absent, as in a plain POST; `reset` then gets undefined as its seed.
    server.reset(body?.seed);
    return {};
  });
}
