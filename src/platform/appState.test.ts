import { AppState, type AppStateStatus } from 'react-native';
import { onAppStateChange } from './appState';

it('passes the previous state, though the phone already reports the new one', () => {
  let report = (_next: AppStateStatus) => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, handler) => {
    report = (next) => {
      AppState.currentState = next;
      handler(next);
    };
    return { remove: jest.fn() } as never;
  });
  AppState.currentState = 'active';

  const changes: AppStateStatus[][] = [];
  onAppStateChange((next, previous) => changes.push([previous, next]));
  for (const next of ['inactive', 'background', 'background', 'active'] as const) report(next);

  expect(changes).toEqual([
    ['active', 'inactive'],
    ['inactive', 'background'],
    ['background', 'active'],
  ]);
});
