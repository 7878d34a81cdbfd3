import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from '../components/AccountIcon';
import { useLabelColor } from '../components/useLabelColor';

interface ErrorTipsProps {
  message: string;
  /** Loads again; a spinner is shown until the promise settles. */
  onPress: () => unknown;
}

/** The error message on a card whose figures couldn't be loaded. */
export function ErrorTips({ message, onPress }: ErrorTipsProps) {
  const { run, pending } = usePendingAction(onPress);
  const linkColor = useGlobalStore((state) => state.colors.textLink);
  const color = useLabelColor();
  if (pending) return <LoadingBlock />;
  return (
    <Pressable
      testID="error-tips-content"
      accessibilityRole="button"
      onPress={() => void run()}
      style={({ pressed }) => [styles.block, pressed && styles.pressed]}
    >
      <AccountIcon name="info" color={color} />
      <Text testID="error-tips-message" style={[styles.text, { color }]}>
        {message}
      </Text>
      <Text style={[styles.text, { color: linkColor }]}>重新加载</Text>
    </Pressable>
  );
}

/** A spinner with the height of the figures, so that the layout doesn't jump. */
export function LoadingBlock() {
  const color = useLabelColor();
  return (
    <View testID="error-tips-content" style={styles.block}>
      <Loading testID="error-tips-loading" size="large" color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', justifyContent: 'center', gap: 8, minHeight: 120, paddingHorizontal: 14 },
  pressed: { opacity: 0.7 },
  text: { fontSize: 14, lineHeight: 22, fontWeight: '500', textAlign: 'center' },
});
