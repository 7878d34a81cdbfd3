import { useLayoutEffect } from 'react';
import { Animated, Keyboard, StyleSheet } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { useEntrance } from '@/components/hooks/useEntrance';
import type { Window as ModalWindow } from './Window';

/**
 * iOS shows a second modal neither over an open one nor while one closes: the question over a sheet would never appear.
 * So every window is laid over the screen by itself here, the newest on top.
 */
export const Window: typeof ModalWindow = ({ visible, children, ...rest }) =>
  visible ? (
    <FullWindowOverlay>
      <Content {...rest}>{children}</Content>
    </FullWindowOverlay>
  ) : null;

function Content({ animationType, onRequestClose, testID, children }: Parameters<typeof ModalWindow>[0]) {
  const opacity = useEntrance();
  // The keyboard of the page below would cover the window. A field in here takes the focus only after this.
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
