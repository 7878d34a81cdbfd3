import { useEffect, useRef, useState } from 'react';
import { ScrollView, type ScrollViewProps, TextInput, View } from 'react-native';
import { type KeyboardFrame, onKeyboardChange } from '@/platform/keyboard';
import { KeyboardAwareScrollFormContext } from '.';

/** The frame of the on-screen keyboard, null while there is none. */
export function useKeyboardFrame(): KeyboardFrame | null {
  const [frame, setFrame] = useState<KeyboardFrame | null>(null);
  useEffect(() => onKeyboardChange(setFrame), []);
  return frame;
}

/** A page of fields that keeps the one in use above the keyboard. */
export function ScrollForm({ children, ...rest }: ScrollViewProps) {
  const keyboard = useKeyboardFrame();
  const { scrollView, onScroll, scrollSoon } = useScrollToFocus(keyboard);
  return (
    <KeyboardAwareScrollFormContext.Provider value={{ scrollFocusedFieldIntoView: scrollSoon }}>
      <ScrollView
        ref={scrollView}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={onScroll}
        {...rest}
      >
        {children}
        {/* room to bring the last field above the keyboard */}
        <View style={{ height: keyboard?.height ?? 0 }} />
      </ScrollView>
    </KeyboardAwareScrollFormContext.Provider>
  );
}

/** The next field has the focus by then. */
const FOCUS_DELAY_MS = 80;
const CLEARANCE = 24;
const TOLERANCE = 4;

function useScrollToFocus(keyboard: KeyboardFrame | null) {
  const scrollView = useRef<ScrollView>(null);
  const offset = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const keyboardTop = useRef<number>(undefined);

  const scrollSoon = () => {
    clearTimeout(timer.current);
    if (keyboardTop.current === undefined) return;
    const clearLine = keyboardTop.current - CLEARANCE;
    timer.current = setTimeout(() => {
      TextInput.State.currentlyFocusedInput()?.measureInWindow((_x, top, _width, height) => {
        const overflow = top + height - clearLine;
        if (overflow > TOLERANCE) scrollView.current?.scrollTo({ x: 0, y: offset.current + overflow, animated: true });
      });
    }, FOCUS_DELAY_MS);
  };

  // A field usually gets the focus before the keyboard is there.
  const top = keyboard?.top;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the keyboard's own moves count
  useEffect(() => {
    keyboardTop.current = top;
    if (top !== undefined) scrollSoon();
    return () => clearTimeout(timer.current);
  }, [top]);

  const onScroll: ScrollViewProps['onScroll'] = ({ nativeEvent }) => {
    offset.current = nativeEvent.contentOffset.y;
  };
  return { scrollView, onScroll, scrollSoon };
}
