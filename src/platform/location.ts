import * as Location from 'expo-location';

export type Position = Location.LocationObject;
export { Accuracy } from 'expo-location';

/** Foreground permission for the position. Shows the permission dialog if the phone still allows it. */
export async function requestLocationPermission(): Promise<boolean> {
  const { granted, status, canAskAgain } = await Location.getForegroundPermissionsAsync();
  if (granted) return true;
  if (status !== Location.PermissionStatus.UNDETERMINED && !canAskAgain) return false;
  return (await Location.requestForegroundPermissionsAsync()).granted;
}

/** The phone's cached position, unless it is older (ms) or less accurate (metres) than the limits. */
export const getLastKnownPosition = (limits: { maxAge: number; requiredAccuracy: number }): Promise<Position | null> =>
  Location.getLastKnownPositionAsync(limits);

/** Has no timeout: without a signal it may never resolve. */
export const getCurrentPosition = (options: { accuracy: Location.Accuracy; timeInterval: number }): Promise<Position> =>
  Location.getCurrentPositionAsync(options);
