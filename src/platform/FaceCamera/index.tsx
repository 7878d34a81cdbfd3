/*
 * Records one silent clip as soon as the camera reports that it is ready, and hands it on as a
 * local file. `onStart` comes first, then `onRecorded`; a failure of the camera or of the
 * recording ends in `onFailed`.
 */
import { CameraView } from 'expo-camera';
import { useRef } from 'react';
import type { LocalFile } from '../localFile';
import type { FaceCameraProps } from './types';

export { BLOCKED_ADVICE, RECORDING_NEEDS, requestRecording } from './permission';
export type { CameraPermission } from './types';

/** Shows the front camera and records it once, as soon as it is ready. */
export function FaceCamera({ seconds, onStart, onRecorded, onFailed, style }: FaceCameraProps) {
  const camera = useRef<CameraView>(null);
  const hasStarted = useRef(false);
  const record = async () => {
    // The camera may report ready again. A ref changes at once, without waiting for a render, so a
    // second event can't start another recording.
    if (hasStarted.current) return;
    hasStarted.current = true;
    onStart();
    try {
      const video = await camera.current?.recordAsync({ maxDuration: seconds });
      if (!video) throw new Error('The camera has recorded nothing');
      onRecorded(videoFile(video.uri));
    } catch (error) {
      onFailed(error);
    }
  };
  return (
    <CameraView
      ref={camera}
      mode="video"
      facing="front"
      ratio="1:1"
      videoQuality="480p"
      mute
      onCameraReady={() => void record()}
      onMountError={onFailed}
      style={style}
    />
  );
}

const TYPES = { mov: 'video/quicktime', mp4: 'video/mp4', '3gp': 'video/3gpp', avi: 'video/x-msvideo' };

/**
 * The ending decides name and type, in either case: `clip.MOV` becomes `video.mov` with
 * `video/quicktime`. An unlisted ending counts as MP4.
 */
function videoFile(uri: string): LocalFile {
  const [extension, type] = Object.entries(TYPES).find(([ending]) => uri.toLowerCase().endsWith(`.${ending}`)) ?? [
    'mp4',
    'video/mp4',
  ];
  return { uri, name: `video.${extension}`, type };
}
