import type { Remover } from './types';

/** A synchronous event emitter: handlers are called before `emit` returns. */
export function createEvent<News = void>() {
  const handlers = new Set<(news: News) => void>();
  return {
    emit(news: News): void {
      for (const handler of [...handlers]) handler(news);
    },
    on(handler: (news: News) => void): Remover {
      const registration = (news: News) => handler(news); // so that a handler can be registered twice
      handlers.add(registration);
      return () => void handlers.delete(registration);
    },
  };
}
