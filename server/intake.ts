/*
 * Installs three Fastify hooks that share state through the request object. `onRequest` creates a
 * traffic record, `preHandler` adds the body and decrypted fields and lets a rule answer in place
 * of the route, and `onSend` adds the status after any delay. A request without a record passes
 * the later hooks untouched, so a route under `/__dev` gets no decryption either.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { Multipart } from '@fastify/multipart';
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import type { Context } from './context';
import { decrypt } from './encryption';
import { refuse } from './refusal';
import type { UploadedFile } from './route';
import type { RecordedRequest } from './traffic';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Encrypted fields of the body. */
    encrypted?: readonly string[];
  }
  interface FastifyRequest {
    record?: RecordedRequest;
    /**
     * Set by a rule and awaited in `onSend`, so the delay applies both to a rule's answer and to
     * that of the route.
     */
    answerDelayMs?: number;
  }
}

/** Runs before every route: records the request, decrypts credentials, and applies the rules of tests. */
export function addIntake(app: FastifyInstance, context: () => Context) {
  app.addHook('onRequest', async (request) => {
    const path = request.url.split('?')[0] ?? '';
    if (path.startsWith('/__dev') || request.headers.upgrade) return;
    const { method, query, headers } = request;
    // The body isn't parsed at this stage, so it stays null until `preHandler`. The status stays
    // null when a rule drops the connection, as nothing is sent.
    request.record = { method, path, query, headers, body: null, status: null, time: Date.now() };
    context().traffic.record(request.record);
  });

  app.addHook('preHandler', async (request, reply) => {
    const { record } = request;
    if (!record) return;
    if (request.isMultipart()) request.body = await readForm(request.body as Record<string, Multipart | Multipart[]>);
    record.body = withoutFileContent(request.body);

    const { encrypted = [] } = request.routeOptions.config;
    const clear = encrypted.length > 0 ? clearMembers(context(), request.body, encrypted) : undefined;
    record.decrypted = clear;

    // Rules run before the check for failed decryption, so a rule can answer a request even when
    // its fields can't be decrypted. Returning `reply` tells Fastify that the hook has answered
    // and the route must not run.
    if (await answerByRule(context(), request, reply)) return reply;

    if (!clear) return;
    if (Object.values(clear).includes(undefined)) refuse(400, '登录信息解密失败，请重试');
    request.body = { ...(request.body as object), ...clear };
  });

  app.addHook('onSend', async (request, reply) => {
    if (request.answerDelayMs) await wait(request.answerDelayMs);
    if (request.record) request.record.status = reply.statusCode;
  });
}

/** The decrypted fields, undefined for those that can't be decrypted. Missing and empty fields are left out. */
function clearMembers({ settings }: Context, body: unknown, names: readonly string[]) {
  const members = (body ?? {}) as Record<string, unknown>;
  return Object.fromEntries(
    names
      .filter((name) => members[name] !== undefined && members[name] !== '')
      .map((name) => {
        const value = String(members[name]);
        return [name, settings.encryption === 'none' ? value : decrypt(value)];
      }),
  );
}

/** True when a rule has answered the request. */
async function answerByRule({ traffic }: Context, request: FastifyRequest, reply: FastifyReply): Promise<boolean> {
  const rule = request.record && traffic.takeRule(request.method, request.record.path);
  if (!rule) return false;
  if (rule.drop) {
    if (rule.delayMs) await wait(rule.delayMs);
    // Hijacking keeps Fastify from sending an answer of its own on the socket destroyed next.
    reply.hijack();
    request.raw.socket.destroy();
    return true;
  }
  request.answerDelayMs = rule.delayMs;
  // A rule with only a delay returns false: the route runs as usual and `onSend` holds back its
  // answer. With only a status of 500 the answer is an empty 500; with only a body the status is
  // 200.
  if (rule.status === undefined && rule.body === undefined) return false;
  reply.code(rule.status ?? 200);
  if (rule.body === undefined) reply.send();
  else if (typeof rule.body === 'string') reply.type('text/plain; charset=utf-8').send(rule.body);
  else reply.type('application/json; charset=utf-8').send(JSON.stringify(rule.body));
  return true;
}

async function readForm(parts: Record<string, Multipart | Multipart[]>) {
  const members = await Promise.all(
    Object.entries(parts).map(async ([name, part]) => {
      // Of a field sent several times, only the first part is kept.
      const first = Array.isArray(part) ? part[0] : part;
      if (first?.type !== 'file') return [name, first?.value] as const;
      const file: UploadedFile = { name: first.filename, type: first.mimetype, content: await first.toBuffer() };
      return [name, file] as const;
    }),
  );
  return Object.fromEntries(members);
}

/** Records only name, type and size of an uploaded file, to save memory. */
function withoutFileContent(body: unknown): unknown {
  const file = (body as { file?: UploadedFile } | null | undefined)?.file;
  if (!file || !Buffer.isBuffer(file.content)) return body;
  // Builds a new object, since the route still needs the content in `request.body`.
  return { ...(body as object), file: { name: file.name, type: file.type, size: file.content.length } };
}
