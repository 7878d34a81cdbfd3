import { createContext, memo, type ReactNode, useContext, useLayoutEffect } from 'react';
import { Keyboard, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { noteStandStill } from '@/components/hooks/useIsRead';
import { monotonicNow } from '@/utils/monotonicTime';

const StandsStillContext = createContext(false);

/** Whether the surrounding form stands still. Fields and sheets follow it by themselves. */
export const useStandsStill = (): boolean => useContext(StandsStillContext);

interface StandStillProps {
  /** From the press of a button that sends something until that press has ended. */
  when: boolean;
  /** Goes on rendering, for content such as an order book, or to show what the press itself fills in. */
  isLive?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * A form that can't be changed while what it sends is under way: not by touch or keyboard, not in a sheet of its own,
 * and not by the app either. So it shows what the server gets. It can still be scrolled. Everything that the press
 * itself asks or shows stands outside, because sheets and dialogs in it are hidden.
 */
export function StandStill({ when, isLive = false, style, children }: StandStillProps) {
  const isAroundStill = useStandsStill();
  useLayoutEffect(() => {
    if (!when) return undefined;
    Keyboard.dismiss();
    const from = monotonicNow();
    return () => noteStandStill(from);
  }, [when]);
  return (
    <StandsStillContext.Provider value={when || isAroundStill}>
      {/* only browsers know `inert`: it keeps the Tab key out */}
      <View {...{ inert: when }} style={[style, when && styles.still]}>
        <Content isFrozen={when && !isLive}>{children}</Content>
      </View>
    </StandsStillContext.Provider>
  );
}

/** Keeps what it showed when it froze. */
const Content = memo(
  ({ children }: { isFrozen: boolean; children: ReactNode }) => children,
  (_, { isFrozen }) => isFrozen,
);

const styles = StyleSheet.create({ still: { pointerEvents: 'none' } });
