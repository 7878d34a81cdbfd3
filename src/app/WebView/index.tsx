/*
 * Shows a web page under a header with its title and a reload button. The frame reports a load or
 * an error, which moves one phase value between loading, loaded and failed, and that value decides
 * the spinning icon, whether the header reacts to a press, and the error cover. Both the header
 * and the cover start the same reload.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Platform, StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { Icon } from '@/components/Icon';
import { LoadFailed } from '@/components/LoadFailed';
import { pageTopStyle } from '@/components/styles';
import { useRoute } from '@/navigation/useRoute';
import { HtmlFrame, type HtmlFrameHandle } from '@/platform/HtmlFrame';
import { useGlobalStore } from '@/stores/global';

/** The user agent of a desktop browser, for which the document pages are designed. */
const USER_AGENT =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/91.0.4472.124 Safari/537.36';

export function WebViewScreen() {
  const { url, title } = useRoute<'WebView'>().params;
  const colors = useGlobalStore((state) => state.colors);
  // The frame stays mounted beneath the error cover, so a retry still finds it here.
  const frame = useRef<HtmlFrameHandle>(null);
  const [phase, setPhase] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // While this is true the header has no press handler, so a second reload can't start from there.
  const isLoading = phase === 'loading';
  const reload = () => {
    // Removes the error cover at once; the frame's next load or error event ends this phase.
    setPhase('loading');
    frame.current?.reload();
  };
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent={title}
        rightComponent={<ReloadIcon isLoading={isLoading} />}
        onRightPress={isLoading ? undefined : reload}
      />
      <View style={[styles.web, pageTopStyle()]}>
        <HtmlFrame
          ref={frame}
          url={url}
          title={title}
          userAgent={USER_AGENT}
          onLoad={() => setPhase('loaded')}
          onError={() => setPhase('failed')}
        />
        {phase === 'failed' && (
          <View style={[StyleSheet.absoluteFill, { backgroundColor: colors.background }]}>
            <LoadFailed onRetry={reload} />
          </View>
        )}
      </View>
    </View>
  );
}

function ReloadIcon({ isLoading }: { isLoading: boolean }) {
  // Held in state so that every render uses the same animated value; a new one would lose the
  // rotation.
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isLoading) return undefined;
    // One turn per second at constant speed. The native driver is left out on the web.
    const spinning = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: 1000,
        easing: Easing.linear,
        useNativeDriver: Platform.OS !== 'web',
      }),
    );
    spinning.start();
    // Stops the endless loop when loading ends or the icon unmounts.
    return () => spinning.stop();
  }, [isLoading, turn]);
  // A value of 0.25 gives 90 degrees. Since 0 and 360 degrees look the same, the restart of the
  // loop isn't visible.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View
      aria-label={isLoading ? '加载中' : '重新加载'}
      style={{ opacity: isLoading ? 0.5 : 1, transform: [{ rotate }] }}
    >
      <Icon name="refresh" size={20} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, web: { flex: 1, overflow: 'hidden', backgroundColor: '#fff' } });
