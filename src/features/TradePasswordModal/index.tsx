import { useEffect, useRef } from 'react';
import { Keyboard, Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { Dialog } from '@/components/Overlay/Dialog';
import { Spin } from '@/components/Spin';
import { globalFont } from '@/components/styles';
import { typeInto } from '@/platform/keyboard';
import type { TradeAccountSelection } from '@/services/session/types';
import { useGlobalStore } from '@/stores/global';
import { PASSWORD_LENGTH, useTradePassword } from './useTradePassword';

export interface TradePasswordModalProps {
  /** "default" asks for the password of the capital accounts, any other for that of the selected trade account. */
  type?: string;
  /** "balanceEye" also unlocks the view of the balances. */
  from?: string;
  title?: string;
  desc?: string;
  /** Whose password it is, in place of the selected trade account's. */
  account?: TradeAccountSelection;
  /** Names the account; the selected trade account's own name takes its place. */
  defaultExtraText?: string;
  modalVisible: boolean;
  setModalVisible: (visible: boolean) => void;
  /** Its change makes the dialog read the selected trade account again. */
  changeFlag?: unknown;
  /** Called once, after the password was right and the dialog has closed. */
  handleOk?: () => void;
  /** Called when the user has closed the dialog instead. */
  onCancel?: () => void;
}

/** Asks for the six-digit trade password before a guarded action. */
export function TradePasswordModal({ modalVisible, setModalVisible, onCancel, ...rest }: TradePasswordModalProps) {
  const close = () => {
    Keyboard.dismiss();
    setModalVisible(false);
  };
  const cancel = () => {
    close();
    onCancel?.();
  };
  const { secondBackground: backgroundColor, border: borderColor } = useGlobalStore((state) => state.colors);
  return (
    <Dialog
      visible={modalVisible}
      animationType="none"
      onRequestClose={cancel}
      onMaskPress={cancel}
      cardStyle={[styles.card, { backgroundColor, borderColor }]}
    >
      {/* mounted for one opening only, so that nothing of the last one is left */}
      {modalVisible && <Content close={close} {...rest} />}
    </Dialog>
  );
}

type ContentProps = Omit<TradePasswordModalProps, 'modalVisible' | 'setModalVisible' | 'onCancel'> & {
  close: () => void;
};

function Content({ type = 'default', title, desc, defaultExtraText, ...rest }: ContentProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { entry, change, submitting, accountName } = useTradePassword({ type, ...rest });
  const field = useFocusedField(entry);
  const description = desc || '请输入交易密码';
  const extraText = accountName || defaultExtraText;
  const text = { color: colors.text };

  return (
    <>
      <Text accessibilityRole="header" style={[styles.title, text]}>
        {title || '解锁交易'}
      </Text>
      <Text testID="trade.password.text.desc" accessibilityLabel={description} style={[styles.description, text]}>
        {description}
      </Text>
      {extraText ? (
        <Text
          testID="trade.password.text.extra"
          accessibilityLabel={extraText}
          style={[styles.description, globalFont.numberRegular, text]}
        >
          {extraText}
        </Text>
      ) : null}
      <View style={styles.pin}>
        <Spin loading={submitting} style={styles.busy}>
          <Pressable
            testID="trade.password.input.pin"
            accessibilityRole="button"
            accessibilityLabel="交易密码输入区域"
            onPress={field.bringUp}
            style={styles.boxes}
          >
            {Array.from({ length: PASSWORD_LENGTH }, (_, place) => (
              <View key={place} style={[styles.box, { backgroundColor: colors.background }]}>
                {place < entry.length && <View style={[styles.dot, { backgroundColor: colors.text }]} />}
              </View>
            ))}
          </Pressable>
        </Spin>
        <TextInput
          ref={field.ref}
          testID="trade.password.input.hidden"
          accessibilityLabel="输入交易密码"
          value={entry}
          onChangeText={change}
          maxLength={PASSWORD_LENGTH}
          keyboardType="numeric"
          secureTextEntry
          autoCorrect={false}
          autoComplete="off"
          submitBehavior="submit"
          caretHidden
          style={styles.field}
        />
      </View>
    </>
  );
}

/** Brings the keyboard up by itself on opening and after a failed try, when the entry is empty. */
function useFocusedField(entry: string) {
  const ref = useRef<TextInput>(null);
  const isEmpty = entry === '';
  useEffect(() => {
    if (!isEmpty) return undefined;
    const timer = setTimeout(() => ref.current?.focus(), 300);
    return () => clearTimeout(timer);
  }, [isEmpty]);
  return { ref, bringUp: () => typeInto(ref.current) };
}

const styles = StyleSheet.create({
  // the border sets it off from a dark page, which has its colour
  card: { width: '80%', minHeight: 185, paddingHorizontal: 6, borderWidth: 1 },
  title: { marginBottom: 12, fontSize: 17, lineHeight: 24, fontWeight: '500', textAlign: 'center' },
  description: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  pin: { height: 42, marginTop: 15, marginBottom: 12 },
  boxes: { flexDirection: 'row', justifyContent: 'center' },
  busy: { marginHorizontal: 3, borderRadius: 6 },
  // 42 wide, and less on a narrow phone
  box: {
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    width: 42,
    height: 42,
    marginHorizontal: 3,
    borderRadius: 6,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  // lies over the boxes unseen; presses go through to them
  field: { position: 'absolute', width: '100%', height: 40, opacity: 0, pointerEvents: 'none' },
});
