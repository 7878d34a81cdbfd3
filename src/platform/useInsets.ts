import { createContext, useContext } from 'react';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

export const noInsets: EdgeInsets = { top: 0, right: 0, bottom: 0, left: 0 };

/** What a frame around the widget already keeps free, so that no widget leaves the same room again. */
export const KeptInsetsContext = createContext(noInsets);

/**
 * The edges that the device's own signs take up and that are still to be kept free; none where nobody has measured them,
 * as in a test of one widget.
 */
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
