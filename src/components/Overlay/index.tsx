import { type ReactNode, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useStandsStill } from '@/components/StandStill';
import { KeptInsetsContext, noInsets } from '@/platform/useInsets';
import { OutsideLists } from './OutsideLists';
import { TapShield } from './TapShield';
import { ToastLayer } from './ToastLayer';
import { Window, type WindowProps } from './Window';

export { ToastLayer } from './ToastLayer';

export interface OverlayProps extends WindowProps {
  visible: boolean;
  /** Change it when new content replaces the old one in an open dialog: taps are then blocked for a moment again. */
  contentKey?: number;
  children: ReactNode;
}

/**
 * The modal of every dialog and sheet. Covers the whole screen, including the status bar, and shows toasts above
 * itself. Hidden while the form that it belongs to stands still.
 */
export function Overlay({ visible: isWanted, contentKey, children, ...rest }: OverlayProps) {
  const isHeldBack = useStandsStill();
  const visible = isWanted && !isHeldBack;
  // Rendered only from the first opening on, since most dialogs are never opened. It then stays mounted, for the
  // fade-out.
  const [hasOpened, setHasOpened] = useState(visible);
  if (visible && !hasOpened) setHasOpened(true);
  if (!hasOpened) return null;
  return (
    <Window animationType="fade" visible={visible} {...rest}>
      {/* a modal covers the whole screen, so the insets apply again */}
      <KeptInsetsContext.Provider value={noInsets}>
        <View style={styles.window} onTouchStart={keep} onTouchEnd={keep}>
          <OutsideLists>{children}</OutsideLists>
          {visible && <TapShield key={contentKey} />}
          <ToastLayer active={visible} />
        </View>
      </KeptInsetsContext.Provider>
    </Window>
  );
}

/**
 * Stops touch events, which React would otherwise bubble to the page that opened the modal: a swipe would change its
 * tabs.
 */
const keep = (event: GestureResponderEvent) => event.stopPropagation();

const styles = StyleSheet.create({ window: { flex: 1 } });
