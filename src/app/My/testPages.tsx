/*
 * Renders small pages for judging things by eye. The colour page walks through the theme's scales
 * and hands each step to a shared swatch. The scales are an imported constant, while the colours
 * of the texts come from the global store and so change with it.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { COLOR_STEPS } from '@/config/colors';
import { useGlobalStore } from '@/stores/global';
import { themeColorScales } from '@/stores/theme';

/** Pages for developers, like `DevSettings`. The app opens none of them; the gallery shows them. */

/** Empty, to try something on. */
export const QuickTest = () => <ScrollView />;

export function TranslationTest() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <Text style={{ color: colors.text }}>翻译测试页面（i18n 已移除）</Text>
    </View>
  );
}

/** The colour scales of both themes. */
export function ColorScales() {
  // Serves twice: as the colour of the scale titles and as the last swatch, which stands by itself
  // below the scales.
  const textTertiary = useGlobalStore((state) => state.colors.textTertiary);
  // COLOR_STEPS, not the keys of a scale, decides which swatches appear and in which order.
  return (
    <View style={styles.scales}>
      {Object.entries(themeColorScales).map(([name, scale]) => (
        <View key={name}>
          <Text style={[styles.title, { color: textTertiary }]}>{name}</Text>
          <View style={styles.scale}>
            {COLOR_STEPS.map((step) => (
              <Swatch key={step} name={step} color={scale[step]} />
            ))}
          </View>
        </View>
      ))}
      <Swatch name="textTertiary" color={textTertiary} />
    </View>
  );
}

function Swatch({ name, color }: { name: number | string; color: string }) {
  const textColor = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.swatch}>
      <Text style={[styles.name, { color: textColor }]}>{name}</Text>
      <View style={[styles.square, { backgroundColor: color }]} />
    </View>
  );
}

/**
 * A swatch is at least 24 wide around its 22 wide square, so short step names don't narrow the
 * spacing. `flex-start` keeps the single swatch at the end from stretching across the page.
 */
const styles = StyleSheet.create({
  card: { padding: 16, borderRadius: 12 },
  scales: { gap: 20 },
  title: { marginBottom: 6, fontSize: 12 },
  scale: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  swatch: { alignItems: 'center', alignSelf: 'flex-start', gap: 2, minWidth: 24 },
  name: { fontSize: 11 },
  square: { width: 22, height: 22 },
});
