/** @jest-environment jsdom */
import { act } from 'react';
import { AppRegistry } from 'react-native';
import { HtmlFrame } from './index.web';

// The web version renders real DOM elements, so the test can find the `iframe` in the document.
jest.mock('react-native', () => ({ ...require('react-native-web'), TurboModuleRegistry: { get: () => null } }));

it('only receives messages of its own page', async () => {
  const heard: string[] = [];
  AppRegistry.registerComponent('frame', () => () => (
    <HtmlFrame title="走势图" html="<p>走势</p>" onMessage={(text) => heard.push(text)} />
  ));
  const rootTag = document.body.appendChild(document.createElement('div'));
  // `act` also runs the effects, so the component is listening before the first message.
  await act(async () => AppRegistry.runApplication('frame', { rootTag }));

  const page = document.querySelector('iframe')?.contentWindow;
  // Sets `source` by hand, since the component compares it with its frame's window.
  const say = (data: unknown, source: Window | null | undefined) =>
    window.dispatchEvent(new MessageEvent('message', { data, source }));
  say('a stranger', window);
  say('a frame that is gone', null);
  // The right window, but only strings are passed on.
  say({ no: 'text' }, page);
  say('its own page', page);
  expect(heard).toEqual(['its own page']);
});
