/*
 * Shows a plain apology with one button and leaves the recovery to its caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { Icon } from '@/components/Icon';

/** Has fixed colours, since the theme may be the cause of the error. */
export function ErrorPage({ onRetry }: { onRetry: () => void }) {
  // With `ErrorBoundary`, `onRetry` renders the children anew, so an error that persists brings
  // this page back.
  return (
    <View style={styles.page}>
      <Icon name="warning" size={72} color="#f1812a" />
      <Text accessibilityRole="header" style={styles.title}>
        应用出现错误
      </Text>
      <Text style={styles.text}>很抱歉，应用遇到了一个错误。</Text>
      <Text style={styles.text}>我们已经记录了这个问题，并会尽快修复。</Text>
      <Button title="返回" onPress={onRetry} style={styles.button} />
    </View>
  );
}

/**
 * The boundary in `RootLayout` replaces `PageFrame` as well, so the page sets its own background
 * and padding.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#f5f6f8' },
  title: { marginTop: 20, marginBottom: 12, fontSize: 20, fontWeight: '600', color: '#1f2933' },
  text: { fontSize: 14, lineHeight: 24, textAlign: 'center', color: '#66707a' },
  button: { minWidth: 160, marginTop: 28 },
});
