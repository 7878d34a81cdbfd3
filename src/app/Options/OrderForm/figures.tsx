import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import type { OrderFigure } from './useOrderSending';

/** A value that the order needs. */
export interface Loaded<Value> extends OrderFigure {
  /** The last one that was loaded, which may be outdated unless `freshness` is "loaded". */
  value?: Value;
  /** The reason for its absence stands elsewhere on the page. */
  isExplained?: boolean;
}

/** The value as a limit for what is typed: only an up-to-date one, since a press loads any other again before it counts. */
export const limitIn = ({ value, freshness }: Loaded<number>) => (freshness === 'loaded' ? value : undefined);

/** Shows the value, a loading indicator, or a retry button. */
export function LoadedFigure<Value>({
  value,
  freshness,
  reason,
  isExplained,
  reload,
  text,
  color,
}: Loaded<Value> & { text: (value: Value) => string; color?: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const isLoading = freshness === 'loading';
  const isReloading = useIsLasting(isLoading);
  if (value !== undefined) {
    return (
      <View style={styles.loading}>
        {isReloading && <ActivityIndicator size="small" color={colors.primary} />}
        <Figure text={text(value)} color={color} />
      </View>
    );
  }
  if (isExplained && reason) return <Figure text="--" />;
  if (!isLoading) {
    return (
      <Pressable role="button" hitSlop={10} style={styles.retry} onPress={() => void reload()}>
        <Text style={[styles.reason, { color: colors.error }]}>{reason || '加载失败'}，点击重试</Text>
      </Pressable>
    );
  }
  return (
    <View style={styles.loading}>
      <ActivityIndicator size="small" color={colors.primary} />
      <Text style={{ color: quietColor }}>加载中...</Text>
    </View>
  );
}

export function Figure({ text, color }: { text: string; color?: string }) {
  const textColor = useGlobalStore((state) => state.colors.text);
  return <FittedText style={[styles.figure, { color: color ?? textColor }]}>{text}</FittedText>;
}

const styles = StyleSheet.create({
  retry: { flexShrink: 1 },
  reason: { textAlign: 'right' },
  loading: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  figure: { ...globalFont.numberMedium, flexShrink: 1, fontSize: 16, textAlign: 'right' },
});
