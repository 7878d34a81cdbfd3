import type { ReactNode } from 'react';
import { useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, ScrollView, View } from 'react-native';

interface PagerProps {
  /** Off, only the owner changes pages. */
  canSwipe?: boolean;
  /** It is as high as its pages. Otherwise it fills its place, and so do they. */
  fitsPages?: boolean;
  pageCount: number;
  /** The page in front. */
  index: number;
  /** Called for a swipe as soon as the next page covers more than half of the width. */
  onIndexChange: (index: number) => void;
  /** Called for a page once it has come into sight; from then on the page stays. */
  renderPage: (index: number) => ReactNode;
}

/** Pages side by side, of which the next is reached by a swipe. */
export function Pager({ canSwipe = true, fitsPages = false, pageCount, index, onIndexChange, renderPage }: PagerProps) {
  const scroller = useRef<ScrollView>(null);
  const [{ width, height }, setSize] = useState({ width: 0, height: 0 });
  const [seen, setSeen] = useState<ReadonlySet<number>>(new Set([index]));
  /** Where the scroller stands, which is reported to the owner a moment later. */
  const page = useRef(index);
  /** The width for which the scroller has been put in its place; 0 while another screen covers this one. */
  const placedFor = useRef(0);

  const place = () => {
    scroller.current?.scrollTo({ x: index * width, animated: false });
    placedFor.current = width;
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: another width moves the page's place as well
  useEffect(place, [width]);
  useEffect(() => {
    if (page.current === index) return;
    page.current = index;
    scroller.current?.scrollTo({ x: index * width, animated: false });
  }, [index, width]);

  const resized = (size: { width: number; height: number }) => {
    // A browser lays a covered screen out at no size, and forgets where it stood. Its pages stay as they are.
    if (size.width === 0) placedFor.current = 0;
    else if (size.width === width) place();
    if (size.width > 0) setSize(size);
  };

  const scrolled = ({ contentOffset: { x }, layoutMeasurement }: NativeScrollEvent) => {
    if (width === 0 || layoutMeasurement.width === 0 || placedFor.current !== width) return;
    const inSight = [Math.floor(x / width), Math.ceil(x / width)];
    if (inSight.some((one) => !seen.has(one))) setSeen(new Set([...seen, ...inSight]));
    const next = Math.min(Math.max(Math.round(x / width), 0), pageCount - 1);
    if (next === page.current) return;
    page.current = next;
    onIndexChange(next);
  };

  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      nestedScrollEnabled
      scrollEnabled={canSwipe && pageCount > 1}
      showsHorizontalScrollIndicator={false}
      bounces={false}
      overScrollMode="never"
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => resized(nativeEvent.layout)}
      onScroll={({ nativeEvent }) => scrolled(nativeEvent)}
    >
      {Array.from({ length: pageCount }, (_, one) => (
        <View
          key={one}
          style={{ width, height: fitsPages ? undefined : height }}
          aria-hidden={one !== index}
          importantForAccessibility={one === index ? 'auto' : 'no-hide-descendants'}
        >
          {(seen.has(one) || one === index) && width > 0 && renderPage(one)}
        </View>
      ))}
    </ScrollView>
  );
}
