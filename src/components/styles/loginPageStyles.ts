/*
 * Styles for a padded login page; `bottomContainer` is positioned absolutely, so it takes no room
 * in the layout and the other blocks don't push it down.
 */
import { StyleSheet } from 'react-native';

export const loginPageStyles = StyleSheet.create({
  container: { flex: 1, padding: 32 },
  logo: { alignItems: 'center', justifyContent: 'center', height: 158 },
  helloText: { fontSize: 26, fontWeight: '500', letterSpacing: 1, marginBottom: 8 },
  moreText: { fontSize: 16, color: 'rgb(153, 153, 153)' },
  textContainer: { height: 100 },
  bottomContainer: { position: 'absolute', bottom: 40, width: '100%' },
});
