/*
 * Turns the areas' route lists into a Fastify back end with WebSockets, and returns a handle to
 * start, reset and close it. A request becomes a `Call` once its login has passed the route's
 * access check; the handler's result then goes out as JSON, or as bytes for a `Content`. A thrown
 * `Refusal` becomes the response that it describes. The state lives in one `context`, which a
 * reset replaces as a whole, so code that outlives a request has to ask for it anew.
 */
import multipart from '@fastify/multipart';
import websocket from '@fastify/websocket';
import Fastify, { type FastifyInstance, type FastifyRequest } from 'fastify';
import { areas } from './areas';
import { type Context, createContext } from './context';
import { addDevControl } from './devControl';
import { addIntake } from './intake';
import { Refusal, refuse } from './refusal';
import { type Access, type Call, Content, type Route } from './route';
import type { Login } from './sessions';
import type { Settings } from './settings';
import { addSockets } from './sockets';

const BODY_LIMIT = 10 * 1024 * 1024;

export interface ServerOptions {
  /** 0 takes any free port. */
  port?: number;
  /** The same seed gives the same data. */
  seed?: number;
  settings?: Partial<Settings>;
  log?: (line: string) => void;
}

export async function createServer({ port = 0, seed = 1, settings, log = console.log }: ServerOptions = {}) {
  const startContext = (chosenSeed: number) => {
    const created = createContext(chosenSeed, settings, log);
    for (const area of areas) area.start?.(created);
    return created;
  };
  let context = startContext(seed);

  const app = Fastify({ bodyLimit: BODY_LIMIT, forceCloseConnections: true });
  await app.register(multipart, { attachFieldsToBody: true, limits: { fileSize: BODY_LIMIT } });
  // Awaited before routes are added, since the plugin handles only those declared after it.
  await app.register(websocket, {
    // Terminates the sockets, since a normal close would wait for phones that are gone.
    preClose(done) {
      for (const socket of app.websocketServer.clients) socket.terminate();
      app.websocketServer.close(done);
    },
  });
  parseJsonBodies(app);
  allowBrowsers(app);
  addIntake(app, () => context);
  addSockets(app, () => context);
  for (const route of areas.flatMap(({ routes }) => routes)) {
    app.route({
      method: route.method,
      url: route.path,
      config: { encrypted: route.encrypted },
      handler: async (request, reply) => {
        const answer = await route.handle(callOf(context, route, request) as never);
        if (answer instanceof Content) return reply.type(answer.type).send(answer.bytes);
        // Fastify would send a string unquoted, hence the explicit `stringify`. That gives no text
        // for `undefined`, so a handler without a result answers `{}`, while `null` and `false` go
        // out as they are.
        return reply.type('application/json; charset=utf-8').send(JSON.stringify(answer === undefined ? {} : answer));
      },
    });
  }

  app.setNotFoundHandler((request, reply) => {
    log(`!! 404 ${request.method} ${request.url}: the back end has no such path`);
    reply.code(404).send({ message: '请求的资源不存在' });
  });
  app.setErrorHandler((error: Error & { statusCode?: number }, request, reply) => {
    if (error instanceof Refusal) return reply.code(error.status).send(error.body);
    // Fastify's own errors carry a status, such as 413 for a body over the limit. Other exceptions
    // have none, so they count as 500 and are logged with their stack, which the client doesn't
    // get.
    const status = error.statusCode ?? 500;
    if (status >= 500) log(`!! ${status} ${request.method} ${request.url}: ${error.stack}`);
    return reply.code(status).send({ message: status === 413 ? '上传的文件过大' : '系统繁忙，请稍后再试' });
  });

  app.addHook('onClose', async () => context.clock.stop());

  const server = {
    app,
    /** The state of the back end; replaced at each reset. */
    get context(): Context {
      return context;
    },
    // Without an argument it goes back to the first seed: after `reset(5)`, `reset()` uses 1 again
    // by default. The old clock stops first, so that none of its timers acts on the abandoned
    // state, and the closed sockets make the app connect again, to the new context.
    reset(newSeed = seed) {
      context.clock.stop();
      context.channels.closeAll();
      context = startContext(newSeed);
    },
    /** Resolves to the address, for example "http://127.0.0.1:3000". */
    listen: () => app.listen({ port, host: '127.0.0.1' }),
    close: () => app.close(),
  };
  addDevControl(app, server);
  return server;
}

export type Server = Awaited<ReturnType<typeof createServer>>;

/** Unlike Fastify's own parser, accepts an empty body. */
function parseJsonBodies(app: FastifyInstance) {
  app.removeContentTypeParser('application/json');
  app.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, text, done) => {
    try {
      done(null, text === '' ? {} : JSON.parse(String(text)));
    } catch {
      // A bare `SyntaxError` has no status and would be answered as a 500.
      done(new Refusal(400, { message: '请求格式错误' }));
    }
  });
}

/** Sends the CORS headers. Without them a browser reports an error response as a network failure. */
function allowBrowsers(app: FastifyInstance) {
  app.addHook('onRequest', async (request, reply) => {
    reply.header('Access-Control-Allow-Origin', '*');
    if (request.method !== 'OPTIONS') return;
    // A request header that isn't listed here makes the browser block the call, so new ones must
    // be added.
    reply.headers({
      'Access-Control-Allow-Methods': 'GET, POST, OPTIONS',
      'Access-Control-Allow-Headers': 'authorization, content-type, other-info, tfa-token',
      'Access-Control-Max-Age': '600',
    });
    return reply.code(204).send();
  });
}

function callOf(context: Context, route: Route, request: FastifyRequest): Call<unknown> {
  const bearer = request.headers.authorization?.replace(/^Bearer /, '');
  const login = loginFor(context, route.access, bearer);
  const tfaToken = request.headers['tfa-token'];
  // Throws when the handler of a route open without a login reads `user` or `party` and there is
  // none. That is a mistake in the route, so it ends as a logged 500 and not as a refusal.
  const known = <Value>(value: Value | undefined): Value => {
    if (value === undefined) throw new Error(`${route.path} is open to callers without a login`);
    return value;
  };
  return {
    context,
    body: request.body ?? {},
    params: request.params as Call['params'],
    query: request.query as Call['query'],
    tfaToken: typeof tfaToken === 'string' ? tfaToken : undefined,
    bearer,
    host: request.host,
    login,
    get user() {
      return known(login).user;
    },
    get party() {
      return known(login).party;
    },
  };
}

function loginFor({ sessions, settings, directory }: Context, access: Access, bearer?: string): Login | undefined {
  if (access === 'public' || (access === 'optional' && !bearer)) return undefined;
  const login = sessions.authenticate(bearer);
  if (access === 'capital' && login.party.kind !== 'capital') refuse(403, '请使用资金账户登录');
  // A capital login can act on a trade route if `capitalTokenTrades` is on and the customer has a
  // trade account. The first one is taken: with accounts A and B, the call gets A. It goes into a
  // copy, so `login` itself keeps its capital account.
  if (access === 'trade' && login.party.kind !== 'trade') {
    const [first] = directory.tradePartiesOf(login.user);
    if (!settings.capitalTokenTrades || !first) refuse(403, '请先登录交易账户');
    return { ...login, party: first };
  }
  return login;
}
