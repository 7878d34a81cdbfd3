import { createContext, useContext, useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, type ScrollViewProps, type View } from 'react-native';
import { createEvent } from '@/utils/event';

/** The edges of a part of the page, counted from the top of what shows of the page. */
interface Place {
  top: number;
  bottom: number;
  pageHeight: number;
}

/** A page that scrolls as a whole, for the lists and tables on it, which don't scroll by themselves. */
export class PageScroll {
  private view: ScrollView | null = null;
  private offset = 0;
  private readonly moves = createEvent();

  readonly attach = (view: ScrollView | null) => {
    this.view = view;
  };
  readonly onMove = this.moves.on;

  moved(offset: number) {
    this.offset = offset;
    this.moves.emit();
  }

  scrollToTop() {
    this.view?.scrollTo({ x: 0, y: 0, animated: true });
  }

  scrollBy(distance: number) {
    this.view?.scrollTo({ x: 0, y: this.offset + distance, animated: true });
  }

  /** Calls back unless the page is hidden. */
  measure(part: View, callback: (place: Place) => void) {
    this.view?.getNativeScrollRef()?.measureInWindow((_x, pageTop, _width, pageHeight) => {
      part.measureInWindow((_left, top, _partWidth, height) => {
        if (pageHeight > 0) callback({ top: top - pageTop, bottom: top - pageTop + height, pageHeight });
      });
    });
  }
}

const PageScrollContext = createContext<PageScroll | null>(null);

interface PageScrollViewProps extends Omit<ScrollViewProps, 'onScroll'> {
  page: PageScroll;
}

/** The scroll view of a page. What stands on it finds the page by itself. */
export function PageScrollView({ page, ...rest }: PageScrollViewProps) {
  return (
    <PageScrollContext.Provider value={page}>
      <ScrollView
        ref={page.attach}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => page.moved(nativeEvent.contentOffset.y)}
        {...rest}
      />
    </PageScrollContext.Provider>
  );
}

/** The next rows are rendered this far before the end of a list comes into view. */
const AHEAD = 80;

/**
 * For the end of a list on a page that scrolls as a whole: calls back as long as the element with this ref is in view or
 * just below. `rowCount` says when the end may have moved.
 */
export function useEndInView(onInView: () => void, rowCount: number) {
  const page = useContext(PageScrollContext);
  const end = useRef<View>(null);
  const check = useEffectEvent(() => {
    if (!end.current) return;
    if (!page) return onInView(); // nothing tells how far one has scrolled, and no row may stay out of reach
    page.measure(end.current, ({ top, pageHeight }) => {
      if (top <= pageHeight + AHEAD) onInView();
    });
  });
  useEffect(() => page?.onMove(() => check()), [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: more rows move the end
  useEffect(() => check(), [rowCount]);
  return end;
}

/** For a choice that changes what stands at the head of the page. */
export function useScrollToTop(): () => void {
  const page = useContext(PageScrollContext);
  return () => page?.scrollToTop();
}

/** Scrolls the page just far enough to show the whole element with this ref as soon as it appears. */
export function useShownWhole() {
  const page = useContext(PageScrollContext);
  const part = useRef<View>(null);
  useEffect(() => {
    if (!part.current) return;
    page?.measure(part.current, ({ top, bottom, pageHeight }) => {
      if (top < 0) page.scrollBy(top);
      else if (bottom > pageHeight) page.scrollBy(bottom - pageHeight);
    });
  }, [page]);
  return part;
}
