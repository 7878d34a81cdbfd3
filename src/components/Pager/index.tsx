import type { ReactNode } from 'react';
import { useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, ScrollView, View } from 'react-native';

interface PagerProps {
  /** False: pages can only be changed by the parent. */
  canSwipe?: boolean;
  /** The pager is as high as its pages. Otherwise it fills its parent, and the pages fill it. */
  fitsPages?: boolean;
  pageCount: number;
  /** The visible page. */
  index: number;
  /** Called during a swipe as soon as the next page covers more than half of the width. */
  onIndexChange: (index: number) => void;
  /** Called when a page becomes visible for the first time; the page then stays mounted. */
  renderPage: (index: number) => ReactNode;
}

/** Horizontal pages that the user can swipe. */
export function Pager({ canSwipe = true, fitsPages = false, pageCount, index, onIndexChange, renderPage }: PagerProps) {
  const scroller = useRef<ScrollView>(null);
  const [{ width, height }, setSize] = useState({ width: 0, height: 0 });
  const [seen, setSeen] = useState<ReadonlySet<number>>(new Set([index]));
  /** The present page of the scroll view. The parent gets it a moment later. */
  const page = useRef(index);
  /** The width at which the scroll position was last set; 0 while another screen covers this one. */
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
    // A browser gives a covered screen the size 0 and resets its scroll position. The pages stay as they are.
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
