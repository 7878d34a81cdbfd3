/*
 * Fills its parent with a centred picture and an optional line of text, for places that have
 * nothing to show. Picture, opacity and colours follow the theme in the global store.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useGlobalStore } from '@/stores/global';

/**
 * The keys are the store's theme names, since `pictures[theme]` looks the picture up directly.
 */
const pictures = {
  light: require('@/assets/images/empty/empty-light.png'),
  dark: require('@/assets/images/empty/empty-dark.png'),
};

interface EmptyProps {
  /**
   * Without it, or with an empty text, only the picture is drawn.
   */
  description?: string;
  /** Width and height of the picture; 0 hides it. */
  size?: number;
  /**
   * Uses the theme's background colour, which needn't be white; otherwise the block is
   * transparent.
   */
  whiteBg?: boolean;
}

export function Empty({ description, size = 120, whiteBg = false }: EmptyProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const theme = useGlobalStore((state) => state.theme);
  return (
    <View style={[styles.block, whiteBg && { backgroundColor: colors.background }]}>
      {size > 0 && (
        <Image
          source={pictures[theme]}
          style={{ width: size, height: size, marginBottom: 6, opacity: theme === 'dark' ? 0.45 : 0.8 }}
        />
      )}
      {description ? <Text style={[styles.text, { color: quietColor }]}>{description}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  text: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
