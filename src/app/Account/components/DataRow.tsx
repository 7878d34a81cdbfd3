import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Cells of a card beside one another, on as many lines as they need. */
export const DataRow = ({ children }: { children: ReactNode }) => <View style={styles.row}>{children}</View>;

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16, marginBottom: 16 } });
