/*
 * A horizontal scroll view for the columns beside the fixed one, with optional arrows over its
 * header. Each scroll event updates two flags, whether the start or the end is reached, and these
 * decide which arrows are shown.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { HEADER_HEIGHT } from './Block';

interface SidewaysPagesProps {
  /** The visible width. */
  width: number;
  /**
   * The width of all pages together; the furthest offset is this minus `width`.
   */
  contentWidth: number;
  /** Stops only at whole pages. */
  isSnapping: boolean;
  /** Small arrows next to the headings show where there are more columns. */
  hasArrows: boolean;
  children: ReactNode;
}

/** Columns that the user swipes through. */
export function SidewaysPages({ width, contentWidth, isSnapping, hasArrows, children }: SidewaysPagesProps) {
  const color = useQuietColor();
  const [isAtStart, setAtStart] = useState(true);
  // False at first even if everything fits; the right arrow is then held back by comparing
  // `contentWidth` with `width`.
  const [isAtEnd, setAtEnd] = useState(false);
  // Leaves a tolerance of one point at both ends, as offsets may be fractions. With a content of
  // 600 in a width of 300, the end counts as reached above 299.
  const moved = (offset: number) => {
    setAtStart(offset < 1);
    setAtEnd(offset > contentWidth - width - 1);
  };
  return (
    <>
      <ScrollView
        horizontal
        pagingEnabled={isSnapping}
        nestedScrollEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => moved(nativeEvent.contentOffset.x)}
      >
        {children}
      </ScrollView>
      {hasArrows && !isAtStart && (
        <View style={[styles.hint, styles.left]}>
          <Icon name="chevron-thin-left" size={10} color={color} />
        </View>
      )}
      {hasArrows && !isAtEnd && contentWidth > width && (
        <View style={[styles.hint, styles.right]}>
          <Icon name="chevron-thin-right" size={10} color={color} />
        </View>
      )}
    </>
  );
}

/**
 * The arrows lie over the scroll view and partly outside it; without `pointerEvents: 'none'` they
 * would catch touches meant for what is below them.
 */
const styles = StyleSheet.create({
  hint: { position: 'absolute', top: 0, height: HEADER_HEIGHT, justifyContent: 'center', pointerEvents: 'none' },
  left: { left: -8 },
  right: { right: -11 },
});
