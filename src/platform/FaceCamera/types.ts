import type { StyleProp, ViewStyle } from 'react-native';
import type { LocalFile } from '../localFile';

export interface FaceCameraProps {
  /** Length of the recording. */
  seconds: number;
  /** The recording has started. */
  onStart: () => void;
  onRecorded: (video: LocalFile) => void;
  onFailed: (error: unknown) => void;
  style?: StyleProp<ViewStyle>;
}

/** "blocked": can only be granted in the settings. "unavailable": there is no camera, or another program uses it. */
export type CameraPermission = 'granted' | 'refused' | 'blocked' | 'unavailable';
