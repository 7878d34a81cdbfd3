import { Linking } from 'react-native';

/** Opens the app's page of the system settings, where the user grants permissions. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();

export const canOpenAppSettings: boolean = true;
