/** @jest-environment jsdom */
import { act, useState } from 'react';
import { AppRegistry } from 'react-native';
import { matchPageDepth } from '@/platform/browserHistory/index.web';
import { Window } from './Window.web';

// The components run on react-native-web; the stub answers every lookup of a native module with
// null.
jest.mock('react-native', () => ({ ...require('react-native-web'), TurboModuleRegistry: { get: () => null } }));
// `Window.web` and this test must share one instance of the web history, because the test sets the
// page depth in it.
jest.mock('@/platform/browserHistory', () => jest.requireActual('@/platform/browserHistory/index.web'));

const calls: string[] = [];
/**
 * `App` replaces this at each render. The changes are merged, so a flag that isn't passed keeps
 * its value.
 */
let change = (_: { render?: number; question?: boolean; sheet?: boolean }) => {};

/** A sheet whose close handler changes with every render, and a question above it. */
function App() {
  const [state, setState] = useState({ render: 0, question: false, sheet: false });
  change = (changes) => act(() => setState((current) => ({ ...current, ...changes })));
  return (
    <>
      <Window visible={state.question} onRequestClose={() => calls.push(`question, render ${state.render}`)} />
      <Window visible={state.sheet} onRequestClose={() => calls.push('sheet')} />
    </>
  );
}

/** `history.back()` is asynchronous. */
const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 350)));
const pressBack = async () => {
  window.history.back();
  await settled();
};
const steps = () => window.history.state?.entries ?? 0;

it('closes one open dialog at a time, with its latest handler, before any page', async () => {
  AppRegistry.registerComponent('app', () => App);
  const rootTag = document.body.appendChild(document.createElement('div'));
  await act(async () => AppRegistry.runApplication('app', { rootTag }));
  matchPageDepth(1, () => calls.push('page'));
  change({ sheet: true });
  // The question opens second but comes first in the tree, so closing must follow the order of
  // opening.
  change({ question: true });
  // Renders new handlers while both dialogs are open; the effect that registered them doesn't run
  // again.
  change({ render: 1 });
  await settled();
  // One entry for the page and one for each of the two dialogs.
  expect(steps()).toBe(3);

  // The handler only records the call. The question stays visible, and the count stays 3, until
  // the state hides it.
  await pressBack();
  expect(calls).toEqual(['question, render 1']);
  expect(steps()).toBe(3); // the sheet is still open
  change({ question: false });
  await settled();
  expect(steps()).toBe(2);
  await pressBack();
  change({ sheet: false });
  await settled();
  // With no dialog left, the press reaches the page.
  await pressBack();
  expect(calls).toEqual(['question, render 1', 'sheet', 'page']);
});

// Needs the test above: the app is still mounted, with both dialogs closed.
it('keeps its history entry when one dialog replaces another', async () => {
  change({ question: true });
  await settled();
  const before = window.history.length;
  // Both change in one update, so one dialog leaves and the other arrives in the same commit.
  change({ question: false, sheet: true });
  await settled();
  expect([steps(), window.history.length]).toEqual([2, before]);
});
