/*
 * Plays a series of states through the fake and compares the pairs that the handler receives.
 */
import type { AppStateStatus } from 'react-native';
import { onAppStateChange } from './appState';
import { fakeAppState } from './fakeAppState';

it('passes the previous state, though the phone already reports the new one', () => {
  const changeTo = fakeAppState();
  const changes: AppStateStatus[][] = [];
  onAppStateChange((next, previous) => changes.push([previous, next]));
  // Four events give three pairs, because the second `background` changes nothing.
  for (const next of ['inactive', 'background', 'background', 'active'] as const) changeTo(next);

  expect(changes).toEqual([
    ['active', 'inactive'],
    ['inactive', 'background'],
    ['background', 'active'],
  ]);
});
