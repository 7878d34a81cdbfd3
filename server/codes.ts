import { randomUUID } from 'node:crypto';
import { areaState, type Context } from './context';

const CODE_LIFE_MS = 5 * 60_000;
const RESEND_MS = 60_000;

/** A verification code, or the solution of a captcha. */
export interface SentCode {
  kind: 'sms' | 'email' | 'image' | 'slider';
  /** Phone number or e-mail address; empty for captchas. */
  to: string;
  /** The id that the app was given. */
  id: string;
  /** For the slider: the gap's left edge as a share of the picture's width. */
  code: string | number;
  /** The purpose of the request: LOGIN, REGISTER, BIND, CHANGE_PASSWORD ... */
  purpose: string;
  sentAt: number;
  used: boolean;
}

/** Everything sent since the start, newest first. */
export const sentCodes = areaState((): SentCode[] => []);
const codeDigits = areaState((context) => context.random('codes'));

type NewCode = Pick<SentCode, 'kind' | 'code'> & Partial<Pick<SentCode, 'to' | 'purpose'>>;

export function remember(context: Context, { kind, code, to = '', purpose = '' }: NewCode) {
  const sent: SentCode = { kind, to, id: randomUUID(), code, purpose, sentAt: context.clock.now(), used: false };
  sentCodes(context).unshift(sent);
  return sent;
}

const CHANNELS = {
  sms: { name: 'SMS', length: 4, fixedCode: '1234', idName: 'smsCaptchaId' },
  email: { name: 'E-mail', length: 6, fixedCode: '123456', idName: 'emailCaptchaId' },
} as const;

interface Recipient {
  kind: keyof typeof CHANNELS;
  to: string;
  purpose: string;
}

/** Simulates sending a code, and returns the response for the app. */
export function sendCode(context: Context, { kind, to, purpose }: Recipient) {
  const { clock, settings, log } = context;
  const before = sentCodes(context).find((sent) => sent.kind === kind && sent.to === to && sent.purpose === purpose);
  const waited = before ? clock.now() - before.sentAt : RESEND_MS;
  if (waited >= 0 && waited < RESEND_MS) return { errorCode: 1002, msg: '请求过于频繁' };

  const { name, length, fixedCode, idName } = CHANNELS[kind];
  const code = settings.fixedCodes ? fixedCode : codeDigits(context).digits(length);
  const { id } = remember(context, { kind, code, to, purpose });
  log(`${name} code for ${to} (${purpose}): ${code}`);
  return { errorCode: 0, [idName]: id };
}

/** A code or captcha as the app sends it back: its id, and what the user has typed. */
interface TypedCode {
  kind: SentCode['kind'];
  id: unknown;
  code: unknown;
}

/** The expected receiver and purposes of a code. */
interface Expected {
  to?: string;
  purposes?: readonly string[];
}

/** Redeems a code if it is right. A wrong code doesn't use it up, so the user can try again. */
export function redeemCode(
  context: Context,
  { kind, id, code }: TypedCode,
  { to = '', purposes }: Expected = {},
): SentCode | undefined {
  const sent = openCode(context, kind, id);
  const isRight = typeof code === 'string' && code.trim() === sent?.code;
  if (!sent || !isRight || sent.to !== to || (purposes && !purposes.includes(sent.purpose))) return undefined;
  sent.used = true;
  return sent;
}

/** The code with this id, if it is unused and hasn't expired. */
export function openCode(context: Context, kind: SentCode['kind'], id: unknown): SentCode | undefined {
  const sent = sentCodes(context).find((candidate) => candidate.kind === kind && candidate.id === id);
  return sent && !sent.used && context.clock.now() - sent.sentAt < CODE_LIFE_MS ? sent : undefined;
}
