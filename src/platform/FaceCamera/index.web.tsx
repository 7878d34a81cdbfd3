/*
 * Opens the front camera when mounted, shows it in a `video` element and records it for the given
 * time. The effect owns the stream and knows whether the component is still mounted; `record` does
 * the work and learns of both through its two arguments. After unmounting, the camera is released
 * and the parent hears nothing more.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { blobToBase64 } from '@/utils/blob';
import type { LocalFile } from '../localFile';
import type { FaceCameraProps } from './types';

export { BLOCKED_ADVICE, RECORDING_NEEDS, requestRecording } from './permission';
export type { CameraPermission } from './types';

export function FaceCamera({ seconds, onStart, onRecorded, onFailed, style }: FaceCameraProps) {
  const preview = useRef<HTMLVideoElement>(null);

  // An effect event, so that the effect needs no dependencies: new callbacks from the parent don't
  // open the camera again.
  const record = useEffectEvent(async (isOpen: () => boolean, keep: (stream: MediaStream) => void) => {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'user', width: { ideal: 480 }, height: { ideal: 480 } },
      });
      // Must come before the check. If the component was closed while the browser asked for
      // permission, the cleanup had no stream to stop yet, and `keep` stops it now.
      keep(stream);
      if (!isOpen()) return;
      if (preview.current) preview.current.srcObject = stream;
      onStart();
      const video = await recordStream(stream, seconds);
      if (isOpen()) onRecorded(video);
    } catch (error) {
      if (isOpen()) onFailed(error);
    }
  });
  useEffect(() => {
    let isOpen = true;
    let opened: MediaStream | undefined;
    // Called when the stream arrives and when the component closes, as either may come first.
    // While the component is open it does nothing.
    const release = () => {
      if (!isOpen) for (const track of opened?.getTracks() ?? []) track.stop();
    };
    void record(
      () => isOpen,
      (stream) => {
        opened = stream;
        release();
      },
    );
    return () => {
      isOpen = false;
      release();
    };
  }, []);

  return (
    <View style={[style, styles.frame]}>
      <video ref={preview} autoPlay muted playsInline aria-label="前置摄像头画面" style={mirrored} />
    </View>
  );
}

/** In order of preference: the back office can play MP4 everywhere. */
const FORMATS = ['video/mp4;codecs=avc1.42E01E', 'video/webm'];

function recordStream(stream: MediaStream, seconds: number): Promise<LocalFile> {
  // If neither format is supported, this is undefined and the browser chooses one itself.
  const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format));
  const recorder = new MediaRecorder(stream, { mimeType });
  const pieces: Blob[] = [];
  return new Promise((resolve, reject) => {
    recorder.ondataavailable = ({ data }) => pieces.push(data);
    recorder.onerror = () => reject(new Error('The browser could not record the camera'));
    // The last piece of data arrives before this event, so `pieces` is complete here.
    recorder.onstop = () => {
      // Drops the codecs: `video/mp4;codecs=avc1.42E01E` becomes `video/mp4`, and the file is
      // called `video.mp4`.
      const type = recorder.mimeType.split(';')[0] || 'video/webm';
      const name = `video.${type === 'video/mp4' ? 'mp4' : 'webm'}`;
      blobToBase64(new Blob(pieces, { type })).then((uri) => resolve({ uri, name, type }), reject);
    };
    recorder.start();
    // For 5 seconds the timer runs 5000 ms. The recorder may be inactive by then, because it also
    // ends when the tracks are stopped.
    setTimeout(() => recorder.state !== 'inactive' && recorder.stop(), seconds * 1000);
  });
}

/** The preview is mirrored, the recording isn't. */
const mirrored = { width: '100%', height: '100%', objectFit: 'cover', transform: 'scaleX(-1)' } as const;

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
