import { createContext, startTransition, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, type ScrollViewProps, type View } from 'react-native';
import { createEvent } from '@/utils/event';

/** The position of a part of the page, relative to the top of the visible area. */
interface Place {
  top: number;
  bottom: number;
  pageHeight: number;
}

/** The scrolling of a page with several lists and tables, which don't scroll by themselves. */
export class PageScroll {
  private view: ScrollView | null = null;
  private offset = 0;
  private readonly changes = createEvent();

  readonly attach = (view: ScrollView | null) => {
    this.view = view;
  };
  /** Fires when the visible part of the page may have changed: after scrolling, or a change of height. */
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

  /** Doesn't call back while the page is hidden. */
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

/** The scroll view of a page. Provides `PageScroll` to its children as a context. */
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

/** Renders the next rows when the end of a list is this near to the visible area. */
const AHEAD = 80;

/**
 * For infinite lists on a page that scrolls as a whole: calls back while the element with this ref is visible or just
 * below the visible area. Pass `rowCount`, since new rows move the element.
 */
export function useEndInView(onInView: () => void, rowCount: number, ahead = AHEAD) {
  const page = useContext(PageScrollContext);
  const end = useRef<View>(null);
  const check = useEffectEvent(() => {
    if (!end.current) return;
    if (!page) return onInView(); // without a scrolling page the position is unknown, so render all rows
    page.measure(end.current, ({ top, pageHeight }) => {
      if (top <= pageHeight + ahead) onInView();
    });
  });
  useEffect(() => page?.onChange(() => check()), [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: more rows move the end
  useEffect(() => check(), [rowCount]);
  return end;
}

/** For a choice that changes the top of the page. */
export function useScrollToTop(): () => void {
  const page = useContext(PageScrollContext);
  return () => page?.scrollToTop();
}

/** For a link to another part of the page: give that the returned ref. */
export function useScrollToPart() {
  const page = useContext(PageScrollContext);
  const part = useRef<View>(null);
  const scroll = () => {
    if (part.current) page?.measure(part.current, ({ top }) => page.scrollBy(top));
  };
  return [part, scroll] as const;
}

/** Rows are added and removed in groups, to re-render less often while scrolling. */
const GROUP = 5;

/**
 * Virtualization for long tables on a page that scrolls as a whole: returns which rows below the element with this ref
 * are visible or less than half a page away. Replace the others by a spacer.
 */
export function useRowsNearView({ count, rowHeight }: { count: number; rowHeight: number }) {
  const page = useContext(PageScrollContext);
  const start = useRef<View>(null);
  const [near, setNear] = useState({ first: 0, end: 4 * GROUP });
  const check = useEffectEvent(() => {
    if (!start.current) return;
    page?.measure(start.current, ({ bottom: top, pageHeight }) => {
      const first = Math.max(0, Math.floor((-top - pageHeight / 2) / rowHeight / GROUP) * GROUP);
      // A table that is still below the visible area renders its first rows already: on a page that doesn't scroll, no
      // event would tell when it moves up.
      const end = Math.max(0, Math.ceil((1.5 * pageHeight - Math.min(top, 0)) / rowHeight / GROUP) * GROUP);
      // as a transition, so that rendering doesn't interrupt the scrolling
      startTransition(() => setNear((known) => (known.first === first && known.end === end ? known : { first, end })));
    });
  });
  useEffect(() => page?.onChange(() => check()), [page]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: more rows may be in view
  useEffect(() => check(), [count]);
  return { start, ...(page ? near : { first: 0, end: count }) };
}

/**
 * Scrolls the page until the element with this ref is completely visible, when it is mounted. With an `occasion`,
 * whenever that changes to a truthy value instead.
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
