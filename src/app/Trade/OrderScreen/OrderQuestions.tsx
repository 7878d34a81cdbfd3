/*
 * Connects the order flow to the sheets that ask the user something. The flow's store holds at
 * most one open question; its kind selects the sheet, and the reply goes back through flow.answer.
 * The last question is kept in local state, so a sheet still has its content while it closes. The
 * warnings about tick size and quantity share one layout, and the confirmation has its own sheet.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '@/components/Button';
import { ScrollSheet } from '@/components/ScrollSheet';
import { Tick } from '@/components/Tick';
import { useGlobalStore } from '@/stores/global';
import { splitInstrumentId } from '@/utils/instrument';
import { ConfirmationSheet } from './ConfirmationSheet';
import type { OrderFlow, OrderQuestion, Reply } from './orderFlow';

/** Shows the open question of the order flow as a sheet. */
export function OrderQuestions({ flow }: { flow: OrderFlow }) {
  const question = useStore(flow.store, (state) => state.question);
  /** Still rendered while its sheet closes. */
  const [last, setLast] = useState(question);
  // Setting state during rendering makes React render again at once, before anything is shown. The
  // comparison ends this after one round, and an empty question never replaces the last one.
  if (question && question !== last) setLast(question);
  if (!last) return null;

  // Compares the objects themselves. Once the store's question is cleared, `last` still holds the
  // old one, so visible turns false and the sheet can close with its text in place.
  const asked = { visible: question === last, reply: flow.answer };
  switch (last.kind) {
    case 'tickSize':
      return <TickSizeSheet key="tickSize" {...asked} draft={last.draft} />;
    case 'quantity':
      return (
        <WarningSheet key="quantity" {...asked} title="下单提醒" agreeText="确认" onAgree={() => flow.answer('yes')}>
          <WarningText>{last.message}</WarningText>
        </WarningSheet>
      );
    case 'confirmation':
      return <ConfirmationSheet key="confirmation" {...asked} draft={last.draft} />;
  }
}

/**
 * What each sheet gets from OrderQuestions: whether its question is still open, and the way to
 * answer it.
 */
export interface AskedProps {
  visible: boolean;
  reply: (reply: Reply) => void;
}

/**
 * onAgree is separate from reply because agreeing can mean different answers, 'yes' or
 * 'neverAgain', while refusing is 'no' in each case.
 */
interface WarningSheetProps extends AskedProps {
  title: string;
  agreeText: string;
  onAgree: () => void;
  children: ReactNode;
}

/**
 * Closing the sheet counts as a refusal, the same as the cancel button, so the flow gets an answer
 * either way.
 */
function WarningSheet({ visible, reply, title, agreeText, onAgree, children }: WarningSheetProps) {
  return (
    <ScrollSheet
      title={title}
      visible={visible}
      onClose={() => reply('no')}
      modalStyles={{ titleStyles: styles.title, bodyStyles: styles.body }}
    >
      {children}
      <View style={styles.buttons}>
        <Button title="取消" type="secondary" style={styles.button} onPress={() => reply('no')} />
        <Button title={agreeText} style={styles.button} onPress={onAgree} />
      </View>
    </ScrollSheet>
  );
}

/**
 * Takes the draft's type from the tick size question itself, so the two can't drift apart when the
 * flow changes.
 */
type TickSizeSheetProps = AskedProps & Pick<Extract<OrderQuestion, { kind: 'tickSize' }>, 'draft'>;

function TickSizeSheet({ draft, ...asked }: TickSizeSheetProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The tick takes effect only together with agreement. A user who sets it and then cancels
  // replies a plain 'no', and the wish isn't passed on.
  const [isUnwanted, setUnwanted] = useState(false);
  // Leaves out an empty code or a missing name, so the text contains neither "undefined" nor a
  // stray separator.
  const name = [splitInstrumentId(draft.instrumentId).code, draft.instrumentName].filter(Boolean).join(' ');
  return (
    <WarningSheet
      {...asked}
      title="最小变动单位提醒"
      agreeText="继续"
      onAgree={() => asked.reply(isUnwanted ? 'neverAgain' : 'yes')}
    >
      <Text style={[styles.text, { color: colors.text }]}>
        <Text style={styles.name}>{name} </Text>
        当前的委托价格最小单位为
        <Text style={{ color: colors.error }}>{draft.tick}</Text>
        {', 您的报价 '}
        <Text style={{ color: colors.stockRed }}>{draft.price}</Text> 可能会下单失败。是否继续提交？
      </Text>
      <Pressable
        role="checkbox"
        aria-checked={isUnwanted}
        aria-label="下次不再提示"
        hitSlop={8}
        style={styles.unwanted}
        onPress={() => setUnwanted(!isUnwanted)}
      >
        <Tick isSet={isUnwanted} />
        <Text style={{ color: colors.textInactive }}>下次不再提示</Text>
      </Pressable>
    </WarningSheet>
  );
}

function WarningText({ children }: { children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.text);
  return <Text style={[styles.text, { color }]}>{children}</Text>;
}

const styles = StyleSheet.create({
  title: { fontSize: 18 },
  body: { minHeight: 0, gap: 16 },
  text: { fontSize: 16, lineHeight: 24 },
  name: { fontWeight: '700' },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  unwanted: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 8 },
});
