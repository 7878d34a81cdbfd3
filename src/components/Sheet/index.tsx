/*
 * Shows content in a panel at the bottom of a modal window, over a mask that closes it when
 * pressed. The sheet doesn't hide itself: each way of closing only calls `onClose`, and the parent
 * answers by changing `visible`. The window stacks the panel on top of the room kept for the
 * keyboard, so the panel moves up and shrinks if there is too little space.
 */
import type { ReactNode } from 'react';
import {
  Animated,
  Dimensions,
  type ModalProps,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useEntrance } from '@/components/hooks/useEntrance';
import { Icon } from '@/components/Icon';
import { KeyboardRoom } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { Overlay } from '@/components/Overlay';
import { Mask } from '@/components/Overlay/Mask';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

export interface SheetProps {
  visible: boolean;
  /** Called by every way of closing: the mask, the close button and the back key. The parent then hides the sheet. */
  onClose: () => void;
  /** Shown in a header with a close button. Without `title` there is a header only with `closable`. */
  title?: ReactNode;
  /**
   * Defaults to whether there is a title. False hides the whole header, even with a title.
   */
  closable?: boolean;
  /** False: the sheet appears without an animation. */
  animated?: boolean;
  maskColor?: string;
  /**
   * Applied last to the panel, so it can replace the background, the height limit and the bottom
   * padding.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * Can't bring in a bottom border, because its width is set to 0 after this style.
   */
  headerStyle?: StyleProp<ViewStyle>;
  /**
   * Only for a title that is a string; any other node is shown as it is.
   */
  titleStyle?: StyleProp<TextStyle>;
  /** Further props of the modal. */
  modalProps?: Partial<ModalProps>;
  children?: ReactNode;
}

/** The app's bottom sheet. It stays above the keyboard and the bottom inset. */
export function Sheet({
  visible,
  onClose,
  animated = true,
  maskColor = 'rgba(0, 0, 0, 0.5)',
  modalProps,
  ...panel
}: SheetProps) {
  // `modalProps` may replace the animation type, but not `visible` or the back key's handler,
  // which are set after it. The mask is left out once `visible` is false, so it can't call
  // `onClose` again while the window goes away.
  return (
    <Overlay animationType={animated ? 'fade' : 'none'} {...modalProps} visible={visible} onRequestClose={onClose}>
      <View style={[styles.window, { backgroundColor: maskColor }]}>
        {visible && <Mask testID="bottom.modal.mask" onPress={onClose} />}
        {animated ? (
          <Rising>
            <Panel onClose={onClose} {...panel} />
          </Rising>
        ) : (
          <Panel onClose={onClose} {...panel} />
        )}
        <KeyboardRoom />
      </View>
    </Overlay>
  );
}

/**
 * Moves the panel up into place, beside the fade of the modal itself.
 */
function Rising({ children }: { children: ReactNode }) {
  const progress = useEntrance(240);
  // In a window 800 high the panel starts 400 below its place, is 200 below it at progress 0.5,
  // and arrives at 1.
  const translateY = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [Dimensions.get('window').height / 2, 0],
  });
  return <Animated.View style={[styles.rising, { transform: [{ translateY }] }]}>{children}</Animated.View>;
}

type PanelProps = Pick<
  SheetProps,
  'onClose' | 'title' | 'closable' | 'style' | 'headerStyle' | 'titleStyle' | 'children'
>;

/**
 * Both null and undefined mean that there is no title, so neither brings a header by default.
 */
function Panel({ onClose, title, closable = title != null, style, headerStyle, titleStyle, children }: PanelProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The inset is padding inside the panel, so its background reaches the screen's lower edge while
  // the content stays above it.
  const insets = useInsets();
  return (
    <View style={[styles.panel, { backgroundColor: colors.background, paddingBottom: insets.bottom }, style]}>
      {closable && (
        <View style={[styles.header, headerStyle, styles.noBorder]}>
          <View style={styles.title}>
            {typeof title === 'string' ? (
              <Text
                accessibilityRole="header"
                numberOfLines={1}
                style={[styles.titleText, { color: colors.text }, titleStyle]}
              >
                {title}
              </Text>
            ) : (
              title
            )}
          </View>
          <Pressable
            testID="bottom.modal.close"
            accessibilityRole="button"
            accessibilityLabel="关闭弹窗"
            hitSlop={14}
            onPress={onClose}
            style={({ pressed }) => pressed && styles.faded}
          >
            <Icon name="close" size={16} color={colors.textSecondary} />
          </Pressable>
        </View>
      )}
      {children}
    </View>
  );
}

/**
 * `flex-end` puts the panel at the bottom, and `flexShrink` lets it give way to the keyboard.
 * `overflow` clips the content to the rounded corners.
 */
const styles = StyleSheet.create({
  window: { flex: 1, justifyContent: 'flex-end' },
  rising: { flexShrink: 1, maxHeight: '90%' },
  panel: { flexShrink: 1, maxHeight: '100%', borderTopLeftRadius: 20, borderTopRightRadius: 20, overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    minHeight: 52,
    paddingHorizontal: 16,
  },
  noBorder: { borderBottomWidth: 0 },
  title: { flexShrink: 1 },
  titleText: { fontSize: 16, lineHeight: 22, fontWeight: '500' },
  faded: { opacity: 0.5 },
});
