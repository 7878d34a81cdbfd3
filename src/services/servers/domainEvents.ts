import { createEvent } from '@/utils/event';

/** The app has moved to another server. */
export interface DomainChangedEvent {
  oldBaseUrl: string;
  newBaseUrl: string;
  /** Live channels follow after this pause; a later change starts it anew. */
  reconnectDelayMs: number;
  /** A rollback returns from a server that kept refusing the login. */
  cause: 'speedTest' | 'manual' | 'rollback';
}

const { emit, on } = createEvent<DomainChangedEvent>();

export const domainEvents = { emitDomainChanged: emit, onDomainChanged: on };
