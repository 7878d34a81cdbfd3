import * as Location from 'expo-location';

export type Position = Location.LocationObject;
export { Accuracy } from 'expo-location';

/** Whether the app may ask for positions while it is open. Asks the user as long as the phone allows it. */
export async function requestLocationPermission(): Promise<boolean> {
  const { granted, status, canAskAgain } = await Location.getForegroundPermissionsAsync();
  if (granted) return true;
  if (status !== Location.PermissionStatus.UNDETERMINED && !canAskAgain) return false;
  return (await Location.requestForegroundPermissionsAsync()).granted;
}

/** The position the phone remembers, unless it is older (ms) or less exact (metres) than asked. */
export const getLastKnownPosition = (limits: { maxAge: number; requiredAccuracy: number }): Promise<Position | null> =>
  Location.getLastKnownPositionAsync(limits);

/** May wait without end where there is no signal. */
export const getCurrentPosition = (options: { accuracy: Location.Accuracy; timeInterval: number }): Promise<Position> =>
  Location.getCurrentPositionAsync(options);
