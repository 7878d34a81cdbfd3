import { Camera } from 'expo-camera';
import type { CameraPermission } from './types';

/** The permissions that a recording needs, as a text for the customer. */
export const RECORDING_NEEDS: string = '摄像头和麦克风权限';

/** Tells the customer where to grant a permission that they have refused for good. */
export const BLOCKED_ADVICE: string = '请前往设置开启摄像头和麦克风权限。';

export async function requestRecording(): Promise<CameraPermission> {
  for (const request of [Camera.requestCameraPermissionsAsync, Camera.requestMicrophonePermissionsAsync]) {
    const { granted, canAskAgain } = await request();
    if (!granted) return canAskAgain ? 'refused' : 'blocked';
  }
  return 'granted';
}
