import { createContext, startTransition, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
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
  private readonly changes = createEvent();

  readonly attach = (view: ScrollView | null) => {
    this.view = view;
  };
  /** Whenever something else may be in view: one has scrolled, or a part or the page itself has another height. */
  readonly onChange = this.changes.on;
  readonly changed = () => this.changes.emit();

  moved(offset: number) {
    this.offset = offset;
    this.changed();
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

interface PageScrollViewProps extends Omit<ScrollViewProps, 'onScroll' | 'onLayout' | 'onContentSizeChange'> {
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
        onLayout={page.changed}
        onContentSizeChange={page.changed}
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
  useEffect(() => page?.onChange(() => check()), [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: more rows move the end
  useEffect(() => check(), [rowCount]);
  return end;
}

/** For a choice that changes what stands at the head of the page. */
export function useScrollToTop(): () => void {
  const page = useContext(PageScrollContext);
  return () => page?.scrollToTop();
}

/** For a link to another part of the page, the element with this ref. */
export function useScrollToPart() {
  const page = useContext(PageScrollContext);
  const part = useRef<View>(null);
  const scroll = () => {
    if (part.current) page?.measure(part.current, ({ top }) => page.scrollBy(top));
  };
  return [part, scroll] as const;
}

/** Rows come and go in groups, so that scrolling renders seldom. */
const GROUP = 5;

/**
 * For long tables on a page that scrolls as a whole: which of the rows under the element with this ref are in view or
 * less than half a page away. The others need no more than their room.
 */
export function useRowsNearView({ count, rowHeight }: { count: number; rowHeight: number }) {
  const page = useContext(PageScrollContext);
  const start = useRef<View>(null);
  const [near, setNear] = useState({ first: 0, end: 4 * GROUP });
  const check = useEffectEvent(() => {
    if (!start.current) return;
    page?.measure(start.current, ({ bottom: top, pageHeight }) => {
      const first = Math.max(0, Math.floor((-top - pageHeight / 2) / rowHeight / GROUP) * GROUP);
      // A table below is ready to move up: on a page that isn't full, nothing tells of that.
      const end = Math.max(0, Math.ceil((1.5 * pageHeight - Math.min(top, 0)) / rowHeight / GROUP) * GROUP);
      // as a transition, so that the page goes on scrolling while they render
      startTransition(() => setNear((known) => (known.first === first && known.end === end ? known : { first, end })));
    });
  });
  useEffect(() => page?.onChange(() => check()), [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: more rows may be in view
  useEffect(() => check(), [count]);
  return { start, ...(page ? near : { first: 0, end: count }) };
}

/**
 * Scrolls the page just far enough to show the whole element with this ref, as soon as it appears. With an `occasion`, at
 * each new one instead, and not without.
 */
export function useShownWhole({ occasion }: { occasion?: unknown } = { occasion: true }) {
  const page = useContext(PageScrollContext);
  const part = useRef<View>(null);
  useEffect(() => {
    if (!part.current || !occasion) return;
    page?.measure(part.current, ({ top, bottom, pageHeight }) => {
      if (top < 0) page.scrollBy(top);
      else if (bottom > pageHeight) page.scrollBy(bottom - pageHeight);
    });
  }, [page, occasion]);
  return part;
}
