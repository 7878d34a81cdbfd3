import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FittedText as PhoneFittedText } from '.';

/** Browsers can't fit the font size to the width, so the line is scaled down with a transform. */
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

/**
 * Lines to measure, in one batch. Tables have hundreds of them, and alternating between measuring and changing would
 * cause a layout for each.
 */
const waiting = new Set<HTMLElement>();

function fitSoon(line: HTMLElement) {
  if (waiting.size === 0) queueMicrotask(fitAll); // runs before the browser paints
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

// the overflow must be visible, since scaling brings it back inside
const styles = StyleSheet.create({ line: { minWidth: 0, overflow: 'visible', transformOrigin: 'left' } });
