/*
 * Lays out a notice as a row: the text takes the free width and an optional close button follows
 * it. The banner holds no state, so a press on the button only calls `onClose`, and the parent has
 * to stop rendering it.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface BannerProps {
  type?: 'warning' | 'error' | 'success';
  text: string;
  /** Shows a close button. */
  onClose?: () => void;
  fontSize?: number;
  /** Replaces colours and corners. */
  style?: StyleProp<ViewStyle>;
}

/** A coloured notice on a page. */
export function Banner({ type = 'warning', text, onClose, fontSize = 13, style }: BannerProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The map's entry is used directly as a style. It comes after the base style and before the
  // caller's, which therefore wins.
  const look = useGlobalStore((state) => state.alertColorMap[type]);
  return (
    <View role="status" style={[styles.banner, look, style]}>
      <Text style={[styles.text, { fontSize, lineHeight: Math.round(fontSize * 1.43), color: colors.text }]}>
        {text}
      </Text>
      {onClose && (
        <Pressable role="button" aria-label="关闭提示" hitSlop={12} onPress={onClose}>
          <Icon name="close" size={16} color={colors.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 10, borderWidth: 1, borderRadius: 4 },
  text: { flex: 1 },
});
