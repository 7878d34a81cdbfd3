import { StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Loading } from '@/components/Loading';
import { tellFailure } from '@/components/requests/tellFailure';
import { Switch } from '@/components/Switch';
import { disableAccountBankApi, enableAccountBankApi } from '@/services/http/api/bankCards';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { BankCardProps } from './BankCard';
import { CardDialog } from './CardDialog';
import { bankOf } from './cardTexts';

interface CardStatusProps extends BankCardProps {
  visible: boolean;
  bankName: string;
  onClose: () => void;
}

/** Enables or disables a card as soon as the switch is pressed. */
export function CardStatus({ visible, bankName, onClose, card, partyId, onChange }: CardStatusProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { run, pending } = usePendingAction(async (enabled: boolean) => {
    const bankCode = card.bankCode || bankOf(card, useAppStore.getState().bankList)?.strBankCode || '';
    const body = { ...card, partyId, bankCode };
    const result = await (enabled
      ? enableAccountBankApi({ ...body, enabled: true })
      : disableAccountBankApi({ ...body, enabled: false }));
    if (!result.success) tellFailure(result, '修改失败，请稍后再试');
    await onChange(); // also after a failure, since the outcome may be unknown
  });
  const text = card.enabled ? '启用' : '禁用';
  return (
    <CardDialog visible={visible} title={bankName} onClose={onClose}>
      <View style={styles.row}>
        <Text style={[styles.text, { color: colors.text }]}>{text}</Text>
        {pending && <Loading accessibilityLabel="处理中" />}
        <Switch value={card.enabled} onChange={(enabled) => void run(enabled)} accessibilityLabel="启用银行卡" />
      </View>
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 40 },
  text: { flex: 1, fontSize: 16, lineHeight: 22 },
});
