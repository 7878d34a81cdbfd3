import { lockAsync, OrientationLock } from 'expo-screen-orientation';

export const lockLandscape = (): Promise<void> => lockAsync(OrientationLock.LANDSCAPE);

/** Back to upright, in which every other screen is drawn. Merely lifting the lock would let them turn with the phone. */
export const restoreOrientation = (): Promise<void> => lockAsync(OrientationLock.PORTRAIT_UP);
