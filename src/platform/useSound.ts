import { setAudioModeAsync, setIsAudioActiveAsync, useAudioPlayer, useAudioPlayerStatus } from 'expo-audio';
import { useEffect, useEffectEvent } from 'react';

/**
 * Plays a recording, even in silent mode, and lowers other sounds meanwhile. `onEnd` is called when it has played to
 * its end, and `onError` when it can't be played.
 */
export function useSound({ uri, onEnd, onError }: { uri: string; onEnd: () => void; onError: () => void }) {
  const player = useAudioPlayer(uri);
  const { isLoaded, playing, currentTime, duration } = useAudioPlayerStatus(player);

  const finish = useEffectEvent(() => {
    player.pause(); // otherwise `seekTo` would restart it
    void player.seekTo(0);
    onEnd();
  });
  const fail = useEffectEvent(onError);
  useEffect(() => {
    const subscription = player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
      if (error) fail();
      else if (didJustFinish) finish();
    });
    return () => subscription.remove();
  }, [player]);

  return {
    isLoaded,
    isPlaying: playing,
    /** 0 to 1. */
    progress: duration > 0 ? Math.min(Math.max(currentTime / duration, 0), 1) : 0,
    async play(speed: number) {
      await takeSpeaker().catch((error) => console.warn('The sound settings could not be applied:', error));
      player.setPlaybackRate(speed, 'high');
      player.play();
    },
    pause: () => player.pause(),
    setSpeed: (speed: number) => player.setPlaybackRate(speed, 'high'),
  };
}

async function takeSpeaker() {
  await setAudioModeAsync({
    allowsRecording: false,
    interruptionMode: 'duckOthers',
    playsInSilentMode: true,
    shouldPlayInBackground: true,
    shouldRouteThroughEarpiece: false,
  });
  await setIsAudioActiveAsync(true);
}
