import type { Remover } from '@/utils/types';

/** The app has moved to another server. */
export interface DomainChangedEvent {
  oldBaseUrl: string;
  newBaseUrl: string;
  /** Live channels follow after this pause; a later change starts it anew. */
  reconnectDelayMs: number;
  /** A rollback returns from a server that kept refusing the login. */
  cause: 'speedTest' | 'manual' | 'rollback';
}

type Handler = (event: DomainChangedEvent) => void;

const handlers = new Set<Handler>();

export const domainEvents = {
  emitDomainChanged(event: DomainChangedEvent): void {
    for (const handler of [...handlers]) handler(event);
  },
  onDomainChanged(handler: Handler): Remover {
    const registration: Handler = (event) => handler(event); // its own, even for a handler given twice
    handlers.add(registration);
    return () => void handlers.delete(registration);
  },
};
