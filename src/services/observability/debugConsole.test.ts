/*
 * Tests the recording of console lines and network requests through the store that the debug
 * console reads. The fake clock fixes the timestamps and holds back the timer that batches
 * mirrored lines, so the tests decide when those lines arrive. The console wrapper is installed
 * once and stays, so the tests share it and reset the store instead.
 */
import { diagnosticTools } from '@/services/transport/diagnosticTools';
import { setRecordingActive, useDebugConsole } from './debugConsole';

const lines = () => useDebugConsole.getState().logs.map(({ type, message }) => [type, message]);
const request = (endpoint: string) => ({ endpoint, url: '', method: 'GET', payload: null, options: {} });

let output: jest.SpyInstance;

beforeAll(() => {
  jest.useFakeTimers({ now: new Date(2024, 0, 2, 3, 4, 5, 6) });
  output = jest.spyOn(console, 'log').mockReturnValue(); // first, since the mirror wraps the method it finds
  setRecordingActive(true);
});
beforeEach(() => {
  // Off and on again empties the store; switching on alone would return early, since the state is
  // unchanged.
  setRecordingActive(false);
  setRecordingActive(true);
  output.mockClear();
});

it('mirrors console output without secrets, and asynchronously', () => {
  const circle: Record<string, unknown> = {};
  circle.self = circle;
  console.log('a', { b: [1], token: 's' }, 2, null, circle, new Error('e'));
  // The line waits for the zero-delay timer, whereas the console itself has already been served.
  expect(lines()).toEqual([]);
  jest.runAllTimers();
  const text = 'a {\n  "b": [\n    1\n  ],\n  "token": "****"\n} 2 null [object Object] Error: e';
  expect(lines()).toEqual([['log', text]]);
  expect(useDebugConsole.getState().logs[0]?.timestamp).toBe('2024-01-02 03:04:05:006');
  expect(output).toHaveBeenCalledTimes(1);
});

it('adds a line at once, without secrets', () => {
  const { addLog } = useDebugConsole.getState();
  addLog('warn', { password: 's' });
  expect(lines()).toEqual([['warn', '{\n  "password": "****"\n}']]);
  setRecordingActive(false);
  addLog('warn', 'off');
  expect(lines()).toEqual([]);
});

it('holds the newest 200 lines and 40 requests', () => {
  // Indexes 0 to 200 make 201 lines, so "0" falls out and "1" becomes the oldest.
  for (let index = 0; index <= 200; index += 1) console.log(index);
  jest.runAllTimers();
  expect(lines()).toHaveLength(200);
  expect(lines()[0]).toEqual(['log', '1']);

  const { addNetworkRequest, updateNetworkRequest } = useDebugConsole.getState();
  const ids = Array.from({ length: 41 }, (_, index) => addNetworkRequest(request(`/${index}`)));
  // The 41st request has pushed out the first, so this update finds no record and its 500 appears
  // nowhere.
  updateNetworkRequest(ids[0] ?? '', { status: 500 });
  updateNetworkRequest(ids[1] ?? '', { status: 200 });
  const { networkRequests } = useDebugConsole.getState();
  expect(networkRequests).toHaveLength(40);
  expect(networkRequests.map(({ status }) => status).filter(Boolean)).toEqual([200]);
});

it('records nothing while it is off, and forgets what it had', () => {
  const { setRecordResponse, addNetworkRequest } = useDebugConsole.getState();
  setRecordResponse(true);
  addNetworkRequest(request('/a'));
  // Still waiting in the batch when the recording ends; its timer then finds no active console and
  // drops it.
  console.log('just before the end');
  expect(diagnosticTools.getGlobalDebugConsole()?.recordResponse).toBe(true);
  setRecordingActive(false);
  console.log('off');
  jest.runAllTimers();
  expect(diagnosticTools.getGlobalDebugConsole()).toBeNull();
  setRecordingActive(true);
  expect(useDebugConsole.getState()).toMatchObject({ logs: [], networkRequests: [], recordResponse: false });
  // The wrapper passes both lines on to the console, whether the recording is on or off.
  expect(output).toHaveBeenCalledTimes(2);
});
