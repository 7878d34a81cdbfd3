import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Loading } from '@/components/Loading';

interface SpinProps {
  loading?: boolean;
  text?: string;
  overlayColor?: string;
  /** Applied to the overlay, not to the outer view. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Dims its content and blocks touches on it while something is loading. */
export function Spin({ loading = false, text, overlayColor = 'rgba(0, 0, 0, 0.5)', style, children }: SpinProps) {
  return (
    <View style={styles.block}>
      {children}
      {loading && (
        <View style={[StyleSheet.absoluteFill, styles.overlay, { backgroundColor: overlayColor }, style]}>
          <Loading size="large" color="#fff" accessibilityLabel={text || '加载中'} />
          {text ? <Text style={styles.text}>{text}</Text> : null}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flex: 1, height: '100%' },
  overlay: { zIndex: 100, alignItems: 'center', justifyContent: 'center', gap: 8 },
  text: { fontSize: 14, color: '#fff' },
});
