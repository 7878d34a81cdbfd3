/*
 * Registers a GET route for each socket path. An upgrade request first passes a check that may
 * answer 503; then its socket goes to the context's channels under the name from the table.
 */
import type { FastifyInstance } from 'fastify';
import type { Socket } from './channels';
import type { Context } from './context';
import { SOCKETS } from './paths';

/**
 * Two paths share the name 'quotes', so a refusal taken by name can hit either of them.
 */
const channels = [
  { path: `${SOCKETS}/v2/quotes`, name: 'quotes', needsToken: true },
  { path: `${SOCKETS}/v2/fund`, name: 'fund', needsToken: true },
  { path: `${SOCKETS}/v2/notification`, name: 'notification', needsToken: true },
  /** The older quote socket: no token, no pings. */
  { path: `${SOCKETS}/quotes`, name: 'quotes', needsToken: false },
] as const;

export function addSockets(app: FastifyInstance, context: () => Context) {
  for (const { path, name, needsToken } of channels) {
    app.route({
      method: 'GET',
      url: path,
      // Only sockets come here; the plugin responds to everything else on these paths with 404.
      preValidation: async (request, reply) => {
        if (!request.headers.upgrade) return;
        // Asked for on each request, so a context replaced later is used without registering the
        // routes again.
        const { channels, settings } = context();
        if (settings.refusesSockets || channels.takeRefusal(name)) return reply.code(503).send();
      },
      handler: (_request, reply) => reply.code(404).send(),
      wsHandler: (socket: Socket) => context().channels.accept(name, socket, { needsToken }),
    });
  }
}
