/*
 * Draws one bank card of a list, with three buttons beneath it that reveal the full number, edit
 * the currencies or change the status. Each button leads to a dialog that is rendered along with
 * the card and shown by a flag. The number goes through useCardNumber, which asks for the trade
 * password first, while the other two dialogs share one useCardChange, so a change begun in either
 * makes both their buttons busy. The card itself is only read here: a new status or currency
 * appears once the parent passes in a newer record.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { globalColor, globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { CurrencyText } from '@/config/currencies';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { LoadState } from '@/stores/realtime/reloads';
import type { Id } from '@/utils/id';
import { CardCurrencies } from './CardCurrencies';
import { CardNumber } from './CardNumber';
import { CardStatus } from './CardStatus';
import { maskedNumber, shortBankName } from './cardTexts';
import { useCardChange } from './useCardChange';
import { useCardNumber } from './useCardNumber';

export interface BankCardProps {
  card: BankAccountRecord;
  /**
   * Goes out with each change of the card, and selects the list from which the latest record is
   * read before the status changes.
   */
  partyId: Id;
  /** The party code of the capital accounts, shown in the dialogs. */
  partyCode?: Id;
  /** Whether the card is up to date. */
  freshness: LoadState;
}

/** A bank card, with buttons for its number, currencies and status. */
export function BankCard(props: BankCardProps) {
  const { card, partyCode } = props;
  const colors = useGlobalStore((state) => state.colors);
  const bankName = useAppStore((state) => shortBankName(card, state.bankList));
  // One value for two dialogs, so they can't be open together; undefined closes both. The number
  // dialog has its own flag, number.isShown.
  const [open, setOpen] = useState<'currencies' | 'status'>();
  const close = () => setOpen(undefined);
  const number = useCardNumber(partyCode);
  // Gets the whole props because it needs the freshness besides the ids: a change stays pending
  // until the reload after it has ended, so the buttons don't come back while the old state is
  // shown.
  const change = useCardChange(props);
  // A disabled card is refused at the press, with a hint to enable it first. The status button has
  // no such check, since it is the way to enable the card.
  const editCurrencies = () => (card.enabled ? setOpen('currencies') : Toast.fail('请先启用银行卡'));

  // A currency missing from the colour or text tables still gets its tag, in the primary colour or
  // with its bare code. The key of CardCurrencies follows the open dialog, so opening mounts it
  // anew and its selection starts from the card's present currencies.
  return (
    <View testID={`bank.card.${card.bankAccountId}`} style={[styles.card, { backgroundColor: colors.background }]}>
      <View style={styles.head}>
        <Icon name="bank" size={24} color={colors.textLink} />
        <Text numberOfLines={2} style={[styles.bank, { color: colors.text }]}>
          {bankName}
        </Text>
        <Text style={[styles.state, { backgroundColor: card.enabled ? '#2572f6' : '#6e6e6e' }]}>
          {card.enabled ? '启用' : '禁用'}
        </Text>
      </View>
      <Text style={[styles.number, { color: colors.text }]}>{maskedNumber(card.bankAccount)}</Text>
      <View style={styles.currencies}>
        {card.availableCurrency?.map((currency) => (
          <Text
            key={currency}
            style={[styles.currency, { backgroundColor: globalColor[currency]?.color ?? colors.primary }]}
          >
            {CurrencyText[currency] ?? currency}
          </Text>
        ))}
      </View>
      <View style={[styles.actions, { borderColor: colors.border }]}>
        <Action icon="eye" text="卡号" isBusy={number.pending} onPress={number.show} />
        <Action icon="globe" text="币种" isBusy={change.pending} onPress={editCurrencies} />
        <Action icon="setting" text="状态" isBusy={change.pending} onPress={() => setOpen('status')} />
      </View>

      <CardNumber visible={number.isShown} card={card} bankName={bankName} onClose={number.hide} />
      <CardCurrencies
        key={`currencies ${open}`}
        visible={open === 'currencies'}
        onClose={close}
        change={change}
        {...props}
      />
      <CardStatus visible={open === 'status'} bankName={bankName} onClose={close} change={change} card={card} />
    </View>
  );
}

interface ActionProps {
  icon: IconName;
  text: string;
  /**
   * Blocks presses, fades the button and is announced to screen readers as busy.
   */
  isBusy?: boolean;
  onPress: () => void;
}

function Action({ icon, text, isBusy = false, onPress }: ActionProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text}
      accessibilityState={{ busy: isBusy }}
      disabled={isBusy}
      onPress={onPress}
      style={({ pressed }) => [styles.action, (pressed || isBusy) && styles.faded]}
    >
      <Icon name={icon} size={18} color={color} />
      <Text style={{ color }}>{text}</Text>
    </Pressable>
  );
}

/**
 * The row of currencies is at least 22 high, the line height of one tag, so a card without
 * currencies keeps the same layout. Texts with rounded corners hide their overflow, as iOS
 * otherwise paints the background square.
 */
const styles = StyleSheet.create({
  card: { gap: 10, paddingTop: 16, paddingHorizontal: 16, borderRadius: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bank: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '500' },
  state: {
    paddingHorizontal: 8,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
    color: '#fff',
  },
  number: { ...globalFont.numberMedium, fontSize: 20, lineHeight: 28 },
  currencies: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, minHeight: 22 },
  currency: { paddingHorizontal: 8, borderRadius: 4, overflow: 'hidden', fontSize: 12, lineHeight: 22, color: '#fff' },
  actions: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  action: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, height: 46 },
  faded: { opacity: 0.5 },
});
