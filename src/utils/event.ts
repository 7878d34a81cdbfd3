import type { Remover } from './types';

/** One kind of news, for whoever wants to hear of it. Handlers are called before `emit` returns. */
export function createEvent<News = void>() {
  const handlers = new Set<(news: News) => void>();
  return {
    emit(news: News): void {
      for (const handler of [...handlers]) handler(news);
    },
    on(handler: (news: News) => void): Remover {
      const registration = (news: News) => handler(news); // of its own, so that a handler may be given twice
      handlers.add(registration);
      return () => void handlers.delete(registration);
    },
  };
}
