/*
 * Renders the dialog for a stack of alerts, of which only the last is visible. Each alert has its
 * own `AlertContent`, which runs the pressed button's action and then calls that alert's
 * `onClose`; the owner of the list removes or hides it. `Buttons` and `AlertButton` hold no state
 * of their own and only show which action is running.
 */
import { type ReactNode, useState } from 'react';
import { ActivityIndicator, Dimensions, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Dialog } from '@/components/Overlay/Dialog';
import { StandStill } from '@/components/StandStill';
import { useGlobalStore } from '@/stores/global';

export interface CustomAlertButton {
  text: ReactNode;
  /** If it returns a promise, the dialog closes when that has resolved, and stays open if it is rejected. */
  onPress?: () => unknown;
  style?: 'cancel' | 'destructive' | 'primary' | 'default';
}

export interface CustomAlertConfig {
  title?: ReactNode;
  /** A function receives a callback that closes the dialog, for content with its own buttons. */
  content?: ReactNode | ((close: () => void) => ReactNode);
  /** In a row, or below each other if there are more than two. By default one button "确定". */
  buttons?: readonly CustomAlertButton[];
}

interface CustomAlertProps {
  visible: boolean;
  config: CustomAlertConfig | null;
  /** Called after a button's action or at the back key. */
  onClose: () => void;
}

const confirmOnly: readonly CustomAlertButton[] = [{ text: '确定' }];
/**
 * Calculated once, when the module loads: a window 360 wide gives 306, and one of 400 gives the
 * limit of 320.
 */
const cardWidth = Math.min(Dimensions.get('window').width * 0.85, 320);

/**
 * Without a config nothing is rendered. The fixed id means that a new config keeps the same
 * mounted content and its state.
 */
export const CustomAlert = ({ visible, config, onClose }: CustomAlertProps) =>
  config && <AlertDialog visible={visible} alerts={[{ id: 0, config, onClose }]} />;

export interface OpenAlert {
  id: number;
  config: CustomAlertConfig;
  onClose: () => void;
}

/** Shows the last alert. Those that it covers keep what was typed in them, and a button whose action is still running. */
export function AlertDialog({ visible, alerts }: { visible: boolean; alerts: readonly OpenAlert[] }) {
  const shown = alerts.at(-1);
  if (!shown) return null;
  // All alerts stay mounted under their ids, since unmounting a covered one would lose its input
  // and the state of its action. The back key closes only the visible one.
  return (
    <Dialog visible={visible} contentKey={shown.id} onRequestClose={shown.onClose} cardStyle={styles.card}>
      {alerts.map(({ id, config, onClose }) => (
        <View key={id} style={id === shown.id ? styles.alert : styles.covered}>
          <AlertContent config={config} enabled={visible} onClose={onClose} />
        </View>
      ))}
    </Dialog>
  );
}

function AlertContent({ config, enabled, onClose }: Omit<OpenAlert, 'id'> & { enabled: boolean }) {
  const colors = useGlobalStore((state) => state.colors);
  const contentColor = useQuietColor();
  // Only an absent list gets the default button. An empty one shows no buttons, so the content
  // must offer its own way to close.
  const { title, buttons = confirmOnly } = config;
  // The function is called during each render and is not mounted as a component, so it must not
  // use hooks itself.
  const content = typeof config.content === 'function' ? config.content(onClose) : config.content;
  // Remembers which button gets the spinner. It is only read while an action is pending, so it
  // needn't be cleared.
  const [pressed, setPressed] = useState<CustomAlertButton>();
  const { run, pending } = usePendingAction(async (button: CustomAlertButton) => {
    setPressed(button);
    try {
      // Closing has to wait for the action. If that throws or rejects, `onClose` is skipped, and
      // the user can try again or choose another button. An action without a promise closes the
      // dialog right away.
      await button.onPress?.();
      onClose();
    } catch (error) {
      console.error('The action of a dialog button failed:', error);
    }
  });
  // Content that isn't plain text goes into `StandStill` while an action runs. The buttons are
  // also off when the dialog isn't visible, so that a press while it fades out starts nothing.
  return (
    <>
      {isText(title) ? (
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
      ) : (
        title
      )}
      {isText(content) ? (
        <ScrollView style={styles.content}>
          <Text style={[styles.contentText, { color: contentColor }]}>{content}</Text>
        </ScrollView>
      ) : (
        <StandStill when={pending} style={styles.content}>
          {content}
        </StandStill>
      )}
      <Buttons
        buttons={buttons}
        disabled={pending || !enabled}
        busy={pending ? pressed : undefined}
        onPress={(button) => void run(button)}
      />
    </>
  );
}

interface ButtonsProps {
  buttons: readonly CustomAlertButton[];
  disabled: boolean;
  /** The button whose action is running. */
  busy: CustomAlertButton | undefined;
  onPress: (button: CustomAlertButton) => void;
}

function Buttons({ buttons, disabled, busy, onPress }: ButtonsProps) {
  if (buttons.length === 0) return null;
  // Two buttons share the row's width equally; with three, each gets a line of its own. The
  // running button is found by identity, so its object must stay the same until the action ends.
  const isColumn = buttons.length > 2;
  return (
    <View style={[styles.buttons, isColumn && styles.column]}>
      {buttons.map((button, index) => (
        <View key={index} style={!isColumn && styles.cell}>
          <AlertButton button={button} disabled={disabled} busy={button === busy} onPress={() => onPress(button)} />
        </View>
      ))}
    </View>
  );
}

interface AlertButtonProps {
  button: CustomAlertButton;
  disabled: boolean;
  busy: boolean;
  onPress: () => void;
}

function AlertButton({ button: { text, style = 'default' }, disabled, busy, onPress }: AlertButtonProps) {
  const colors = useGlobalStore((state) => state.colors);
  const theme = useGlobalStore((state) => state.theme);
  const looks = {
    cancel: { label: colors.text },
    destructive: { backgroundColor: '#ff4444', label: '#fff' },
    primary: { backgroundColor: colors.primary, label: '#fff' },
    default: {
      borderWidth: 1,
      borderColor: theme === 'dark' ? colors.common350 : colors.border,
      label: colors.textSecondary,
    },
  };
  // The label's colour belongs to the text and the spinner; the rest is the style of the box.
  const { label, ...frame } = looks[style];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled, busy }}
      disabled={disabled}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [styles.button, frame, (pressed || busy) && styles.faded]}
    >
      {busy && <ActivityIndicator size="small" color={label} />}
      {isText(text) ? (
        <Text numberOfLines={1} style={[styles.buttonText, { color: label }]}>
          {text}
        </Text>
      ) : (
        text
      )}
    </Pressable>
  );
}

/**
 * Strings and numbers must be inside a `Text` in React Native. The test is by type, so that the
 * number 0 is shown too.
 */
const isText = (node: ReactNode) => typeof node === 'string' || typeof node === 'number';

const styles = StyleSheet.create({
  card: { width: cardWidth },
  alert: { flexShrink: 1 },
  covered: { display: 'none' },
  title: { marginBottom: 12, fontSize: 17, lineHeight: 24, fontWeight: '500', textAlign: 'center' },
  // a long text scrolls between the title and the buttons, which stay visible
  content: { flexGrow: 0, flexShrink: 1 },
  contentText: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 20 },
  column: { flexDirection: 'column' },
  cell: { flex: 1 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    height: 36,
    paddingHorizontal: 6,
    borderRadius: 6,
  },
  buttonText: { flexShrink: 1, fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.7 },
});
