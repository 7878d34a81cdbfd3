import { StyleSheet } from 'react-native';

/** Unused, and stays. New pages have styles of their own, with colours from the theme. */
export const tradeScreenStyles = StyleSheet.create({
  tradeScreen: { height: '100%', backgroundColor: 'rgb(244, 244, 244)' },
  contentContainer: { flex: 1 },
  content: { borderRadius: 6, padding: 10, marginBottom: 10 },
  modalFieldItem: { flexDirection: 'row', alignItems: 'center', marginBottom: 12 },
  modalFieldLabel: { fontSize: 14, width: 80, textAlign: 'left', marginRight: 10, color: '#888' },
  modalFieldValue: { fontSize: 14, width: 100 },
});
