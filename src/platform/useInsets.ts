import { useContext } from 'react';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

const none: EdgeInsets = { top: 0, right: 0, bottom: 0, left: 0 };

/** The edges that the device's own signs take up; none where nobody has measured them, as in a test of one widget. */
export const useInsets = (): EdgeInsets => useContext(SafeAreaInsetsContext) ?? none;
