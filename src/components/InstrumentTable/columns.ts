import { StyleSheet } from 'react-native';

/** The columns have the same width in the header and in every row. */
export const columns = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  name: { flex: 1, minWidth: 0 },
  price: { width: 92, alignItems: 'flex-end' },
  change: { width: 84, alignItems: 'flex-end', marginLeft: 14 },
});
