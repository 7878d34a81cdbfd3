/*
 * Plays a recording and records in the form that it was heard to the end. RiskAudio gets the
 * file's uri from useRecording and shows a player, a retry row or a loading row, each laid out by
 * Row. When the sound ends, Player calls onHeard, which writes the fixed text HEARD as the field
 * value; that value then comes back as isHeard and changes the note under the title.
 */
import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, Animated, Pressable, StyleSheet, Text, View } from 'react-native';
import { AppLogo } from '@/components/AppLogo';
import { Icon } from '@/components/Icon';
import { SegmentedControl } from '@/components/SegmentedControl';
import { isDevOrTestApp } from '@/config/buildSettings';
import { useRecording } from '@/features/upload/useStoredFile';
import { useSound } from '@/platform/useSound';
import { useGlobalStore } from '@/stores/global';
import type { FieldProps } from '../types';

/**
 * Serves both as the stored value and as the note on screen. Rewording it would make a value saved
 * with the old text count as not heard.
 */
const HEARD = '已完整播放';
const SPEEDS = [
  { label: '正常', value: 1 },
  { label: '快速', value: 2 },
];

/** A recording that the customer has to listen to until the end. */
export function RiskAudio({ field, value, onChange }: FieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  const fileName = field.allowableValueMap?.fileName;
  // reject becomes the player's onError, so a sound that can't be played is reported to the hook
  // that supplied its uri.
  const { uri, hasFailed, reload, reject } = useRecording(fileName);
  // An empty title gets the default too, which ?? would not do.
  const title = field.additionalInfo?.title || '风险披露音频';

  if (uri) {
    return (
      <Player uri={uri} title={title} isHeard={value === HEARD} onHeard={() => onChange(HEARD)} onError={reject} />
    );
  }
  // A field without a file name is treated as a failed load, so that it doesn't fall through to
  // the loading row below.
  if (hasFailed || !fileName) {
    return (
      <Pressable
        testID="audio.player.button.retry"
        accessibilityRole="button"
        accessibilityLabel="重新加载音频"
        onPress={() => void reload()}
      >
        <Row title={title} control={<Icon name="refresh" size={22} color={colors.textSecondary} />}>
          <Text style={[styles.note, { color: colors.error }]}>音频加载失败，点击重试</Text>
        </Row>
      </Pressable>
    );
  }
  return (
    <Row title={title} control={<ActivityIndicator size="small" color={colors.primary} />}>
      <Text style={[styles.note, { color: colors.textTertiary }]}>音频加载中...</Text>
    </Row>
  );
}

interface PlayerProps {
  uri: string;
  title: string;
  isHeard: boolean;
  onHeard: () => void;
  onError: () => void;
}

function Player({ uri, title, isHeard, onHeard, onError }: PlayerProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Kept here as well as in the sound, because play takes the speed as an argument and the control
  // has to show it.
  const [speed, setSpeed] = useState(1);
  const sound = useSound({ uri, onEnd: onHeard, onError });
  const isFocused = useIsFocused();
  const { pause } = sound;
  // Pauses when the screen loses focus, as when another screen opens on top of it. Coming back
  // doesn't resume the sound; the customer presses play again. The effect depends on pause alone,
  // so other changes in the sound object, such as its progress, don't rerun it.
  useEffect(() => {
    if (!isFocused) pause();
  }, [isFocused, pause]);

  const control = (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={sound.isPlaying ? '暂停' : '播放'}
      accessibilityState={{ disabled: !sound.isLoaded }}
      disabled={!sound.isLoaded}
      hitSlop={10}
      onPress={() => void (sound.isPlaying ? sound.pause() : sound.play(speed))}
      style={!sound.isLoaded && styles.faded}
    >
      <Icon name={sound.isPlaying ? 'pause-circle' : 'play-circle'} size={34} color={colors.primary} />
    </Pressable>
  );
  // The skip text, shown only when isDevOrTestApp is set and the recording is still unheard, calls
  // the same onHeard as the end of the sound, so both store the same value.
  return (
    <Row title={title} control={control} progress={sound.progress}>
      <View style={styles.options}>
        <SegmentedControl
          options={SPEEDS}
          value={speed}
          onChange={(chosen) => {
            // The state redraws the control and supplies the speed for the next play, while the
            // call after it passes the choice to the sound at once.
            setSpeed(chosen);
            sound.setSpeed(chosen);
          }}
          itemWidth={48}
          style={styles.speeds}
        />
        <Text style={[styles.note, { color: colors.textTertiary }]}>{isHeard ? HEARD : '完整播放后才能继续'}</Text>
        {isDevOrTestApp && !isHeard && (
          <Text
            accessibilityRole="button"
            onPress={onHeard}
            style={[styles.note, styles.skip, { color: colors.textTertiary }]}
          >
            内部环境跳过
          </Text>
        )}
      </View>
    </Row>
  );
}

interface RowProps {
  title: string;
  control: ReactNode;
  progress?: number;
  children: ReactNode;
}

/**
 * Rows without a player leave progress at 0, so the line at the bottom edge is there but empty.
 */
function Row({ title, control, progress = 0, children }: RowProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.box, { backgroundColor: colors.secondBackground }]}>
      <AppLogo size={36} />
      <View style={styles.middle}>
        <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        {children}
      </View>
      {control}
      <ProgressLine progress={progress} />
    </View>
  );
}

function ProgressLine({ progress }: { progress: number }) {
  const colors = useGlobalStore((state) => state.colors);
  // The initializer runs once, so a single animated value lasts as long as the component. It
  // starts at the current progress, and nothing moves on the first render.
  const [shown] = useState(() => new Animated.Value(progress));
  useEffect(() => {
    // Glides to each new progress in a quarter of a second. The native driver can't animate width,
    // so it has to stay off.
    Animated.timing(shown, { toValue: progress, duration: 250, useNativeDriver: false }).start();
  }, [shown, progress]);
  // Expects progress from 0 to 1: 0.25 gives a width of 25%. The accessibility value is rounded
  // down, so 0.999 is announced as 99 and 100 appears only at the very end.
  const width = shown.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] });
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityValue={{ min: 0, max: 100, now: Math.floor(progress * 100) }}
      style={[styles.line, { backgroundColor: colors.border }]}
    >
      <Animated.View style={[styles.played, { width, backgroundColor: colors.primary }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, borderRadius: 8, overflow: 'hidden' },
  middle: { flex: 1, gap: 6 },
  title: { fontSize: 14, lineHeight: 20 },
  options: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  speeds: { height: 28 },
  note: { fontSize: 12, lineHeight: 18 },
  skip: { opacity: 0.6 },
  faded: { opacity: 0.4 },
  line: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 2 },
  played: { height: 2 },
});
