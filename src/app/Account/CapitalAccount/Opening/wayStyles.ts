import { StyleSheet } from 'react-native';

/** The button of the pages for customers whose capital account isn't ready. */
export const wayStyles = StyleSheet.create({ button: { width: 258, height: 48 } });
