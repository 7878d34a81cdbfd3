/*
 * Shows the slider puzzle in a dialog and passes on the id once it is solved. The challenge hook
 * loads puzzles from the source and decides the phase; the frame runs the page and sends its
 * messages back to the hook. A puzzle can stay mounted under the loading layer, while a failure
 * replaces it with a retry button.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/Button';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { Dialog } from '@/components/Overlay/Dialog';
import { HtmlFrame, type HtmlFrameHandle } from '@/platform/HtmlFrame';
import { useGlobalStore } from '@/stores/global';
import { type PuzzleSource, serverPuzzles } from './puzzles';
import { settingsScript, sliderPage } from './sliderPage';
import { useChallenge } from './useChallenge';

interface CaptchaModalProps {
  visible: boolean;
  /** Called with the id of the solved puzzle, which the next request needs. */
  onSuccess: (captchaId: string) => void;
  /**
   * Called by the close button, the mask and the system's close request. The dialog doesn't hide
   * itself: the parent has to set visible to false.
   */
  onCancel: () => void;
  /**
   * Defaults to the server's puzzles. Another source must keep the same contract, with a failed
   * load resolving to undefined.
   */
  puzzles?: PuzzleSource;
}

/** The slider captcha before an SMS is sent. Each opening loads a new puzzle. */
export const CaptchaModal = ({ visible, ...rest }: CaptchaModalProps) => (visible ? <OpenCaptcha {...rest} /> : null);

/**
 * A component of its own so that its hooks live only while the dialog is open. Closing unmounts
 * it, and the next opening starts without the former puzzle or phase.
 */
function OpenCaptcha({ onSuccess, onCancel, puzzles = serverPuzzles }: Omit<CaptchaModalProps, 'visible'>) {
  const colors = useGlobalStore((state) => state.colors);
  const { width } = useWindowDimensions();
  // Shared with the hook, which gets the handle of the frame now on screen. It is null while no
  // puzzle is rendered. The frame is keyed by the puzzle's id, so each new puzzle gets a fresh
  // page; the page needs that, because it accepts no further drag after the first finished one.
  const frame = useRef<HtmlFrameHandle>(null);
  const { phase, challenge, load, onMessage } = useChallenge({ source: puzzles, frame, onSuccess });

  return (
    <Dialog
      visible
      onRequestClose={onCancel}
      onMaskPress={onCancel}
      cardStyle={[styles.card, { width: Math.min(width - 40, 360) }]}
    >
      <View style={[styles.header, { borderBottomColor: colors.border }]}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          安全验证
        </Text>
        <Pressable accessibilityRole="button" accessibilityLabel="关闭" hitSlop={14} onPress={onCancel}>
          <Icon name="close" size={18} color={colors.textSecondary} />
        </Pressable>
      </View>
      <View style={styles.body}>
        {phase === 'failed' ? (
          <View style={styles.failed}>
            <Text style={[styles.failedText, { color: colors.text }]}>加载失败</Text>
            <Button title="点击重试" size="small" onPress={load} style={styles.retry} />
          </View>
        ) : (
          challenge && (
            <HtmlFrame
              key={challenge.id}
              ref={frame}
              title="安全验证"
              html={sliderPage}
              startScript={settingsScript(challenge, colors)}
              onMessage={onMessage}
            />
          )
        )}
        {phase === 'loading' && (
          <View style={[StyleSheet.absoluteFill, styles.loading, { backgroundColor: `${colors.background}CC` }]}>
            <Loading size="large" />
          </View>
        )}
      </View>
    </Dialog>
  );
}

/**
 * The body has a fixed height, so the dialog keeps its size through loading, failure and puzzle.
 * The loading layer fills this body and lets the puzzle shine through: the suffix CC on the
 * background colour is about 80% opacity, which requires a six-digit hex colour.
 */
const styles = StyleSheet.create({
  card: { padding: 0, overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingVertical: 14,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  body: { height: 280 },
  loading: { alignItems: 'center', justifyContent: 'center' },
  failed: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
  failedText: { fontSize: 14 },
  retry: { borderRadius: 16 },
});
