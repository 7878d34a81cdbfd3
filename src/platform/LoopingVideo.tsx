import { useVideoPlayer, VideoView } from 'expo-video';
import type { StyleProp, ViewStyle } from 'react-native';

interface LoopingVideoProps {
  uri: string;
  /** Label for screen readers. */
  label: string;
  style?: StyleProp<ViewStyle>;
}

/** Plays a short video again and again, without sound or controls. */
export function LoopingVideo({ uri, label, style }: LoopingVideoProps) {
  const player = useVideoPlayer(uri, (created) => {
    created.loop = true;
    created.muted = true;
    created.play();
  });
  return (
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="cover"
      surfaceType="textureView" // Android's default surface is a separate window, which `borderRadius` can't clip
      accessibilityLabel={label}
      style={style}
    />
  );
}
