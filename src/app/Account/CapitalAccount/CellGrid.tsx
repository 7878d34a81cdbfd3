/*
 * Wraps the children in cells a quarter of the card wide, so that a row breaks after four. A null
 * among several children still takes up an empty cell.
 */
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** A card with a grid of equal cells, four in a row. */
export function CellGrid({ children }: { children?: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  return (
    <View style={[styles.card, { backgroundColor }]}>
      {Children.map(children, (cell) => (
        <View style={styles.cell}>{cell}</View>
      ))}
    </View>
  );
}

/**
 * Four times 25% fills the row exactly, so a `gap` would push the fourth cell down.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', flexWrap: 'wrap', borderRadius: 5 },
  cell: { alignItems: 'center', justifyContent: 'center', width: '25%', height: 75 },
});
