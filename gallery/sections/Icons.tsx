/*
 * Draws each icon in `iconPaths` with its name below, in a wrapping grid. The names come from the
 * keys of that object, so a new icon turns up here without an edit. `Object.keys` is typed as
 * plain strings, hence the cast to `IconName[]`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { iconPaths } from '@/components/Icon/paths';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Examples>
      <Example name="Icon">
        <View style={styles.icons}>
          {(Object.keys(iconPaths) as IconName[]).map((name) => (
            <View key={name} style={[styles.cell, { backgroundColor: colors.background }]}>
              <Icon name={name} size={28} />
              <Text numberOfLines={1} style={[styles.name, { color: colors.textTertiary }]}>
                {name}
              </Text>
            </View>
          ))}
        </View>
      </Example>
    </Examples>
  );
}

/**
 * The fixed cell width keeps the columns even; longer names are cut to one line.
 */
const styles = StyleSheet.create({
  icons: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  cell: { alignItems: 'center', gap: 4, width: 66, paddingVertical: 8, borderRadius: 6 },
  name: { fontSize: 9 },
});
