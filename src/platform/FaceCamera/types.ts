import type { StyleProp, ViewStyle } from 'react-native';
import type { LocalFile } from '../localFile';

export interface FaceCameraProps {
  /** Of the recording. */
  seconds: number;
  /** The customer's face is being recorded from now on. */
  onStart: () => void;
  onRecorded: (video: LocalFile) => void;
  onFailed: (error: unknown) => void;
  style?: StyleProp<ViewStyle>;
}

/** "blocked": asking again leads nowhere, only the settings do. "unavailable": there is no camera, or another program has it. */
export type CameraPermission = 'granted' | 'refused' | 'blocked' | 'unavailable';
