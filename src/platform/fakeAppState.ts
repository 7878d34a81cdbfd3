import { AppState, type AppStateStatus } from 'react-native';

/** Mock of the app's state for tests, at first "active". The returned function changes it, as the phone does. */
export function fakeAppState(): (next: AppStateStatus) => void {
  const handlers = new Set<(next: AppStateStatus) => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, handler) => {
    handlers.add(handler);
    return { remove: () => handlers.delete(handler) } as never;
  });
  AppState.currentState = 'active';
  return (next) => {
    AppState.currentState = next;
    for (const handler of handlers) handler(next);
  };
}
