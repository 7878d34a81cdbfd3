import { createContext, useContext } from 'react';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

export const noInsets: EdgeInsets = { top: 0, right: 0, bottom: 0, left: 0 };

/** The insets that a parent has already applied, so that no widget applies them again. */
export const KeptInsetsContext = createContext(noInsets);

/** The safe-area insets that are still to be applied; zero without a provider, as in tests of a single widget. */
export function useInsets(): EdgeInsets {
  const device = useContext(SafeAreaInsetsContext) ?? noInsets;
  const kept = useContext(KeptInsetsContext);
  return {
    top: device.top - kept.top,
    right: device.right - kept.right,
    bottom: device.bottom - kept.bottom,
    left: device.left - kept.left,
  };
}
