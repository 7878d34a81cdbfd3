/*
 * Lets the customer pick the currencies of a card in a dialog and sends the choice. The selection
 * is a local draft, taken from the card when the component mounts, and reaches the server only
 * through the confirm button. The parent owns both the visibility and the change, so its other
 * controls see the same pending state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomMultipleTagPicker } from '@/components/CustomMultipleTagPicker';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import type { Currency } from '@/config/currencies';
import type { BankCardProps } from './BankCard';
import { CardDialog } from './CardDialog';
import { cardCurrencies } from './cardTexts';
import type { CardChange } from './useCardChange';

interface CardCurrenciesProps extends Pick<BankCardProps, 'card' | 'partyCode'> {
  change: CardChange;
  visible: boolean;
  onClose: () => void;
  /**
   * The choices of the picker; without them, HKD, CNY and USD in that order.
   */
  options?: readonly { value: Currency; label: string }[];
  confirmText?: string;
}

/** Edits the currencies of a card. Change the key at each opening to reset the selection. */
export function CardCurrencies({
  visible,
  onClose,
  options = cardCurrencies,
  confirmText = '确定',
  card,
  partyCode = '',
  change,
}: CardCurrenciesProps) {
  const color = useQuietColor();
  // Read at the first render only. A card reloaded later doesn't touch the draft, which is why a
  // new key is needed for each opening.
  const [currencies, setCurrencies] = useState(card.availableCurrency ?? []);
  // The picker's handler ignores an empty choice, so the draft is empty only if the card came
  // without currencies. Once the server has answered, onClose runs whether the change succeeded or
  // failed, and a toast tells which.
  const save = () => {
    if (currencies.length === 0) Toast.fail('至少保留一个币种');
    else change.setCurrencies(currencies, onClose);
  };
  return (
    <CardDialog visible={visible} title="修改银行卡币种" onClose={onClose}>
      <Text style={[styles.hint, { color }]}>{`请选择该银行卡支持的币种(资金账户:${partyCode})`}</Text>
      <StandStill when={change.pending}>
        <CustomMultipleTagPicker
          options={options}
          lineCount={3}
          value={currencies}
          onChange={(chosen) => chosen.length > 0 && setCurrencies(chosen)}
        />
      </StandStill>
      <View style={styles.buttons}>
        <Button
          title={change.pending ? '关闭' : '取消'} // closing doesn't take back what is being sent
          type="secondary"
          size="small"
          onPress={onClose}
          style={styles.button}
        />
        <Button title={confirmText} size="small" loading={change.pending} onPress={save} style={styles.button} />
      </View>
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  hint: { fontSize: 13, lineHeight: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
