import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** A row of a card's cells, which wraps when necessary. */
export const DataRow = ({ children }: { children: ReactNode }) => <View style={styles.row}>{children}</View>;

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16, marginBottom: 16 } });
