import { StyleSheet, Text, View } from 'react-native';
import { COLOR_STEPS } from '@/config/colors';
import { useGlobalStore } from '@/stores/global';
import { themeColorScales } from '@/stores/theme';
import { Example, Examples } from '../Example';

export const Section = () => (
  <Examples>
    {Object.entries(themeColorScales).map(([name, scale]) => (
      <Example key={name} name={name}>
        <View style={styles.scale}>
          {COLOR_STEPS.map((step) => (
            <Swatch key={step} name={step} color={scale[step]} />
          ))}
        </View>
      </Example>
    ))}
    <Example name="textTertiary">
      <Swatch color={useGlobalStore((state) => state.colors.textTertiary)} />
    </Example>
  </Examples>
);

function Swatch({ name, color }: { name?: number; color: string }) {
  const textColor = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.swatch}>
      {name && <Text style={[styles.name, { color: textColor }]}>{name}</Text>}
      <View style={[styles.square, { backgroundColor: color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  scale: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  swatch: { alignItems: 'center', alignSelf: 'flex-start', gap: 2, minWidth: 24 },
  name: { fontSize: 11 },
  square: { width: 22, height: 22 },
});
