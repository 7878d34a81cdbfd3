import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FittedText as PhoneFittedText } from '.';

/** A browser can't fit a font to its box, so the line is scaled down. */
export const FittedText: typeof PhoneFittedText = ({ style, ...rest }) => {
  const line = useRef<Text>(null);
  const fit = () => {
    const element = line.current as unknown as HTMLElement;
    const scale = element.clientWidth / element.scrollWidth;
    element.style.transform = scale < 1 ? `scale(${scale})` : '';
  };
  useLayoutEffect(fit);
  return <Text ref={line} numberOfLines={1} onLayout={fit} style={[style, styles.line]} {...rest} />;
};

// what reaches over the edge is visible, as the scaling brings it back inside
const styles = StyleSheet.create({ line: { minWidth: 0, overflow: 'visible', transformOrigin: 'left' } });
