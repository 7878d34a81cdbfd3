import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FittedText as PhoneFittedText } from '.';

/** A browser can't fit a font to its box, so the line is scaled down. */
export const FittedText: typeof PhoneFittedText = ({ style, ...rest }) => {
  const line = useRef<Text>(null);
  useLayoutEffect(() => {
    fitSoon(line.current as unknown as HTMLElement);
  });
  useLayoutEffect(() => {
    const element = line.current as unknown as HTMLElement;
    boxes.observe(element);
    return () => boxes.unobserve(element);
  }, []);
  return <Text ref={line} numberOfLines={1} style={[style, styles.line]} {...rest} />;
};

/** Tables hold hundreds of lines: measuring each after changing another would lay out the page as often. */
const waiting = new Set<HTMLElement>();

function fitSoon(line: HTMLElement) {
  if (waiting.size === 0) queueMicrotask(fitAll); // still before the browser paints
  waiting.add(line);
}

function fitAll() {
  const scales = [...waiting].map((line) => [line, line.clientWidth / line.scrollWidth] as const);
  waiting.clear();
  for (const [line, scale] of scales) {
    const transform = scale < 1 ? `scale(${scale})` : '';
    if (line.style.transform !== transform) line.style.transform = transform;
  }
}

const boxes = new ResizeObserver((changes) => {
  for (const { target } of changes) fitSoon(target as HTMLElement);
});

// what reaches over the edge is visible, as the scaling brings it back inside
const styles = StyleSheet.create({ line: { minWidth: 0, overflow: 'visible', transformOrigin: 'left' } });
