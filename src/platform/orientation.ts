import { lockAsync, OrientationLock } from 'expo-screen-orientation';

export const lockLandscape = (): Promise<void> => lockAsync(OrientationLock.LANDSCAPE);

/** Back to portrait, the layout of every other screen. Without a lock they would rotate with the phone. */
export const restoreOrientation = (): Promise<void> => lockAsync(OrientationLock.PORTRAIT_UP);
