/*
 * Runs `useLocation` against mocked `expo-network` and `expo-location` modules, with fake timers
 * in place of real waiting. The mocked phone starts offline, so a test decides with `getOnline`
 * when a position is requested. `pass` then lets promises and timers proceed, and the assertions
 * read the state that the hook returns.
 */
import { act, renderHook } from '@testing-library/react-native';
import * as Location from 'expo-location';
import type { NetworkState } from 'expo-network';
import { useLocation } from './useLocation';

/**
 * Replaced by the listener that gets registered with the mocked network module, so it has an
 * effect only once a hook is rendered.
 */
let reportNetwork: (state: NetworkState) => void = () => {};
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: false, isInternetReachable: false }),
  addNetworkStateListener: (listener: typeof reportNetwork) => {
    reportNetwork = listener;
    return { remove: () => {} };
  },
}));
jest.mock('expo-location', () => ({
  Accuracy: { Balanced: 3 },
  PermissionStatus: { UNDETERMINED: 'undetermined' },
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(async () => ({ granted: false })),
  getLastKnownPositionAsync: async () => null,
  getCurrentPositionAsync: jest.fn(),
}));
const phone = jest.mocked(Location);
/**
 * Even with 0 ms this lets pending promise callbacks run, and `act` applies the state updates that
 * they cause.
 */
const pass = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const getOnline = async (type: string) => {
  act(() => reportNetwork({ isConnected: true, isInternetReachable: true, type } as NetworkState));
  await pass();
};

// `clearAllMocks` forgets calls but keeps implementations, so the refusing
// `requestForegroundPermissionsAsync` above stays in force while call counts start at zero for
// each test.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockReturnValue();
});

it('requests the position once whenever the phone goes online, and keeps the last one', async () => {
  phone.getForegroundPermissionsAsync.mockResolvedValue({ granted: true } as Location.LocationPermissionResponse);
  const position = { timestamp: 1 } as Location.LocationObject;
  let answer: (position: Location.LocationObject) => void = () => {};
  // The request stays open until the test calls `answer`, so that a second online report can
  // arrive while the first request is still running.
  phone.getCurrentPositionAsync.mockImplementation(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  const { result } = renderHook(() => useLocation());
  await pass();
  expect(phone.getCurrentPositionAsync).not.toHaveBeenCalled();
  await getOnline('WIFI');
  await getOnline('CELLULAR');
  // Two online reports led to one request, because `refresh` returns at once while another run is
  // in progress.
  expect(phone.getCurrentPositionAsync).toHaveBeenCalledTimes(1);
  answer(position);
  await pass();
  expect(result.current).toMatchObject({ location: position, isLoading: false });

  // This request is never answered, so the default limit of 60,000 ms ends it. The error appears
  // beside the position from the first request, which must survive.
  await getOnline('WIFI');
  await pass(60_000);
  expect(result.current).toMatchObject({ location: position, isLoading: false, error: '定位超时 (60000ms)' });
});

it('does not ask again after the user has refused for good', async () => {
  phone.getForegroundPermissionsAsync.mockResolvedValue({
    granted: false,
    status: 'denied',
    canAskAgain: false,
  } as Location.LocationPermissionResponse);
  const { result } = renderHook(() => useLocation());
  await pass();
  await getOnline('WIFI');
  // The run did start, since the error below comes from it, but it ended without the system's
  // permission dialog.
  expect(phone.requestForegroundPermissionsAsync).not.toHaveBeenCalled();
  expect(result.current).toMatchObject({ location: null, isPermissionGranted: false, error: '用户未授予定位权限' });
});
