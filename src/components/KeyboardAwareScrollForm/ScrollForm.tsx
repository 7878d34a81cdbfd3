import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { type ScrollViewProps, TextInput, View } from 'react-native';
import { PageScroll, PageScrollView } from '@/components/PageScroll';
import { type KeyboardFrame, onKeyboardChange } from '@/platform/keyboard';
import { KeyboardAwareScrollFormContext } from '.';

/** The frame of the on-screen keyboard; null while it is hidden. */
export function useKeyboardFrame(): KeyboardFrame | null {
  const [frame, setFrame] = useState<KeyboardFrame | null>(null);
  useEffect(() => onKeyboardChange(setFrame), []);
  return frame;
}

/** A spacer as high as the keyboard, which Android draws over the app without resizing it. */
export function KeyboardRoom() {
  return <View style={{ height: useKeyboardFrame()?.height ?? 0 }} />;
}

interface ScrollFormProps extends Omit<ScrollViewProps, 'onScroll'> {
  /** Stays visible below the fields, also above the keyboard. */
  footer?: ReactNode;
}

/** A scrolling page of fields that keeps the focused one above the keyboard. */
export function ScrollForm({ footer, children, ...rest }: ScrollFormProps) {
  const keyboard = useKeyboardFrame();
  const [page] = useState(() => new PageScroll());
  const footerHeight = useRef(0);
  const scrollSoon = useScrollToFocus(page, keyboard, footerHeight);
  return (
    <KeyboardAwareScrollFormContext.Provider value={{ scrollFocusedFieldIntoView: scrollSoon }}>
      <PageScrollView page={page} keyboardShouldPersistTaps="handled" {...rest}>
        {children}
        {/* space to scroll the last field above the keyboard */}
        {!footer && <KeyboardRoom />}
      </PageScrollView>
      {footer && (
        <>
          <View
            onLayout={({ nativeEvent }) => {
              footerHeight.current = nativeEvent.layout.height;
            }}
          >
            {footer}
          </View>
          <KeyboardRoom />
        </>
      )}
    </KeyboardAwareScrollFormContext.Provider>
  );
}

/** Waits until the next field has the focus. */
const FOCUS_DELAY_MS = 80;
const CLEARANCE = 24;
const TOLERANCE = 4;

function useScrollToFocus(page: PageScroll, keyboard: KeyboardFrame | null, footerHeight: RefObject<number>) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const keyboardTop = useRef<number>(undefined);

  const scrollSoon = () => {
    clearTimeout(timer.current);
    if (keyboardTop.current === undefined) return;
    const clearLine = keyboardTop.current - CLEARANCE;
    timer.current = setTimeout(() => {
      // `measure` counts from the top of the screen, like the keyboard. `measureInWindow` leaves out Android's status
      // bar.
      TextInput.State.currentlyFocusedInput()?.measure((_x, _y, _width, height, _pageX, top) => {
        const overflow = top + height + footerHeight.current - clearLine;
        if (overflow > TOLERANCE) page.scrollBy(overflow);
      });
    }, FOCUS_DELAY_MS);
  };

  // A field usually gets the focus before the keyboard has opened.
  const top = keyboard?.top;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the keyboard's own moves count
  useEffect(() => {
    keyboardTop.current = top;
    if (top !== undefined) scrollSoon();
    return () => clearTimeout(timer.current);
  }, [top]);

  return scrollSoon;
}
