/*
 * Uses two effects because the status bar follows the focus, while the orientation lasts as long
 * as full screen is wanted.
 */
import { useIsFocused } from '@react-navigation/native';
import { setStatusBarHidden } from 'expo-status-bar';
import { useEffect } from 'react';
import { lockLandscape, restoreOrientation } from '@/platform/orientation';

/** Switches to landscape and hides the status bar. A page opened on top stays in landscape. */
export function useFullScreen(isFullScreen: boolean) {
  const isShown = useIsFocused() && isFullScreen;
  // Losing the focus brings the status bar back; regaining it hides the bar and locks landscape
  // again.
  useEffect(() => {
    if (!isShown) return undefined;
    setStatusBarHidden(true, 'fade');
    lockLandscape().catch((error) => console.warn('Failed to set landscape orientation:', error));
    return () => setStatusBarHidden(false, 'fade');
  }, [isShown]);

  // Leaves out the focus on purpose, so a covered page doesn't rotate back.
  useEffect(() => {
    if (!isFullScreen) return undefined;
    return () => {
      restoreOrientation().catch((error) => console.warn('Failed to restore default orientation on unmount:', error));
    };
  }, [isFullScreen]);
}
