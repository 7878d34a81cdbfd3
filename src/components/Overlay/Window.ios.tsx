import { useLayoutEffect } from 'react';
import { Animated, Keyboard, StyleSheet } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { useEntrance } from '@/components/hooks/useEntrance';
import type { Window as ModalWindow } from './Window';

/**
 * iOS can't show a second modal above an open one, or while one is closing, so a question above a sheet would never
 * appear. Here every dialog is a full-window overlay instead, the newest on top.
 */
export const Window: typeof ModalWindow = ({ visible, children, ...rest }) =>
  visible ? (
    <FullWindowOverlay>
      <Content {...rest}>{children}</Content>
    </FullWindowOverlay>
  ) : null;

function Content({ animationType, onRequestClose, testID, children }: Parameters<typeof ModalWindow>[0]) {
  const opacity = useEntrance();
  // The keyboard of the page below would cover the dialog. Fields in the dialog get the focus after this.
  useLayoutEffect(() => Keyboard.dismiss(), []);
  return (
    <Animated.View
      testID={testID}
      onAccessibilityEscape={onRequestClose}
      style={[StyleSheet.absoluteFill, animationType !== 'none' && { opacity }]}
    >
      {children}
    </Animated.View>
  );
}
