import { StyleSheet } from 'react-native';

/** The one button of the pages that lead to a capital account. */
export const wayStyles = StyleSheet.create({ button: { width: 258, height: 48 } });
