/*
 * Shows the question held in the trade password store as a dialog and collects its digits. The
 * question's presence makes the dialog visible, and its `answer` empties the store, so no local
 * state says whether it is open. Typing goes into a transparent text field that lies over the
 * boxes, while the boxes just draw a dot for each digit. `usePasswordEntry` owns the text, submits
 * it once it is full, and clears it after most failures, which brings the focus back.
 */
import { useEffect, useRef } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { Dialog } from '@/components/Overlay/Dialog';
import { Spin } from '@/components/Spin';
import { globalFont } from '@/components/styles';
import { typeInto } from '@/platform/keyboard';
import { useGlobalStore } from '@/stores/global';
import { idText } from '@/utils/id';
import { type TradePasswordQuestion, useTradePasswordStore } from './askTradePassword';
import { PASSWORD_LENGTH, usePasswordEntry } from './usePasswordEntry';

/** The dialog of `askTradePassword`. Mounted once, above the navigator. */
export function TradePasswordDialog() {
  const question = useTradePasswordStore((state) => state.question);
  const { secondBackground: backgroundColor, border: borderColor } = useGlobalStore((state) => state.colors);
  // A close request and a press on the mask both answer no, which settles the caller's promise. If
  // a password is being checked, the answer also aborts the signal that `unlock` watches.
  const close = () => question?.answer(false);
  return (
    <Dialog
      visible={question !== undefined}
      contentKey={question?.id}
      animationType="none"
      onRequestClose={close}
      onMaskPress={close}
      cardStyle={[styles.card, { backgroundColor, borderColor }]}
    >
      {/* remounted for each question, which clears the typed digits */}
      {question && <Content key={question.id} question={question} />}
    </Dialog>
  );
}

/**
 * A component of its own, so that the entry state and the key request made on mount belong to one
 * question.
 */
function Content({ question }: { question: TradePasswordQuestion }) {
  const { account, title, desc, capitalName } = question;
  const colors = useGlobalStore((state) => state.colors);
  const { entry, change, submitting } = usePasswordEntry(question);
  const field = useFocusedField(entry);
  // `||` rather than `??`, so an empty text also gets the default; the title does the same.
  const description = desc || '请输入交易密码';
  // 'capital' is a plain string without a name, hence the separate `capitalName`. If no text
  // results, the line is left out below.
  const accountName = idText(account === 'capital' ? capitalName : account.partyName);
  const text = { color: colors.text };

  // The field stays editable during a check, but `change` drops the input then. As `value` stays
  // the same, the six dots remain.
  return (
    <>
      <Text accessibilityRole="header" style={[styles.title, text]}>
        {title || '解锁交易'}
      </Text>
      <Text testID="trade.password.text.desc" accessibilityLabel={description} style={[styles.description, text]}>
        {description}
      </Text>
      {accountName ? (
        <Text
          testID="trade.password.text.extra"
          accessibilityLabel={accountName}
          style={[styles.description, globalFont.numberRegular, text]}
        >
          {accountName}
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

/** Focuses the field, and so opens the keyboard, whenever it is empty: after opening and after a failed attempt. */
function useFocusedField(entry: string) {
  const ref = useRef<TextInput>(null);
  // The effect depends on emptiness, not on the text, so going from one digit to six doesn't
  // restart it, while clearing '123456' does.
  const isEmpty = entry === '';
  useEffect(() => {
    if (!isEmpty) return undefined;
    // The ref is read when the timer fires, so a field that is gone by then is skipped.
    const timer = setTimeout(() => ref.current?.focus(), 300);
    // The first digit, or unmounting, cancels a focus that is still waiting.
    return () => clearTimeout(timer);
  }, [isEmpty]);
  // The field ignores pointer events, so a press on the boxes needs this way to reach it.
  return { ref, bringUp: () => typeInto(ref.current) };
}

/**
 * At full width the six boxes take 6 × (42 + 3 + 3) = 288; below that `flexShrink` narrows them.
 */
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
