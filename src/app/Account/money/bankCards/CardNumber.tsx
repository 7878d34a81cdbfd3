/*
 * Shows a card's full number in a dialog titled with the bank's name, and copies it on request. It
 * does no password check itself, so the parent must set visible only after one.
 */
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/components/Button';
import { copyToClipboard } from '@/components/copyToClipboard';
import { globalFont } from '@/components/styles';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { useGlobalStore } from '@/stores/global';
import { CardDialog } from './CardDialog';
import { groupedNumber } from './cardTexts';

interface CardNumberProps {
  visible: boolean;
  card: BankAccountRecord;
  bankName: string;
  onClose: () => void;
}

/** Shows the full number of a card, with a button to copy it. */
export function CardNumber({ visible, card: { bankAccount }, bankName, onClose }: CardNumberProps) {
  const color = useGlobalStore((state) => state.colors.text);
  // The number is grouped for reading but copied without spaces: 1234567890 is shown as "1234 5678
  // 90" and copied as ten digits. Without a number, dashes are shown and the copy button is
  // disabled.
  return (
    <CardDialog visible={visible} title={bankName} onClose={onClose}>
      <Text selectable accessibilityLabel="卡号" style={[styles.number, { color }]}>
        {groupedNumber(bankAccount) || '--'}
      </Text>
      <Button
        title="复制卡号"
        disabled={!bankAccount}
        onPress={() => copyToClipboard(bankAccount.replace(/\s/g, ''), '复制成功')}
      />
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  number: { ...globalFont.numberMedium, fontSize: 20, lineHeight: 30, textAlign: 'center' },
});
