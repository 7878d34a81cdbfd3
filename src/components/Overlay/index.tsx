import { type ReactNode, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { KeptInsetsContext, noInsets } from '@/platform/useInsets';
import { OutsideLists } from './OutsideLists';
import { TapShield } from './TapShield';
import { ToastLayer } from './ToastLayer';
import { Window, type WindowProps } from './Window';

export { ToastLayer } from './ToastLayer';

export interface OverlayProps extends WindowProps {
  visible: boolean;
  /** Another one for each content that takes the place of the last while the window stays open. */
  contentKey?: number;
  children: ReactNode;
}

/** The window of every dialog and sheet: over the whole screen, status bar included, with toasts on top of it. */
export function Overlay({ visible, contentKey, children, ...rest }: OverlayProps) {
  // Most windows are never opened. After its first time one stays, to fade out.
  const [hasOpened, setHasOpened] = useState(visible);
  if (visible && !hasOpened) setHasOpened(true);
  if (!hasOpened) return null;
  return (
    <Window animationType="fade" visible={visible} {...rest}>
      {/* a window of its own covers the whole screen again */}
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

/** React would hand a touch on to the page that opened the window, and a swipe would turn over its tabs. */
const keep = (event: GestureResponderEvent) => event.stopPropagation();

const styles = StyleSheet.create({ window: { flex: 1 } });
