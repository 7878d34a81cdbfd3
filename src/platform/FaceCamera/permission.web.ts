import type * as phone from './permission';

/** No microphone: a computer may have none, and the video has no sound. */
export const RECORDING_NEEDS = '摄像头权限';
export const BLOCKED_ADVICE = '请在浏览器地址栏中允许使用摄像头';

/** A browser has no separate permission request: it asks when the page opens the camera. */
export const requestRecording: typeof phone.requestRecording = async () => {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true });
    for (const track of stream.getTracks()) track.stop();
    return 'granted';
  } catch (error) {
    return error instanceof DOMException && error.name === 'NotAllowedError' ? 'blocked' : 'unavailable';
  }
};
