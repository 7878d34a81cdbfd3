import { createStore } from 'zustand/vanilla';
import { sessionNumber } from '@/services/session';
import { monotonicNow } from '@/utils/monotonicTime';

/** How long the server accepts a code. */
const CODE_LIFE_MS = 5 * 60_000;

interface SentCode {
  id: string;
  sentAt: number;
  /** Under which the code was requested: another customer can't go on with it. */
  session: number;
}

/**
 * The latest code by purpose and contact. A form that is opened again goes on with it, since the server doesn't send the
 * next one for a minute.
 */
export const sentCodes = createStore<Record<string, SentCode>>(() => ({}));

const usedIds = new Set<string>();

/** Call it once a request with the code has succeeded. */
export const countAsUsed = (codeId: string) => void usedIds.add(codeId);

export const isStillValid = ({ id, sentAt, session }: SentCode): boolean =>
  session === sessionNumber() && monotonicNow() - sentAt < CODE_LIFE_MS && !usedIds.has(id);
