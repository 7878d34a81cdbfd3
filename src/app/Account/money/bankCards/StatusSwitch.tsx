import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Loading } from '@/components/Loading';
import { tellFailure } from '@/components/requests/tellFailure';
import { disableAccountBankApi, enableAccountBankApi } from '@/services/http/api/bankCards';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { BankCardProps } from './BankCard';
import { bankOf } from './cardTexts';

interface StatusSwitchProps extends BankCardProps {
  /** The text inside the switch of an enabled card; that of a disabled one is "禁用". */
  enabledText: string;
}

/** Enables or disables a card as soon as it is pressed. */
export function StatusSwitch({ enabledText, card, partyId, onChange }: StatusSwitchProps) {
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
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel="启用银行卡"
      accessibilityState={{ busy: pending }}
      aria-checked={card.enabled}
      disabled={pending}
      hitSlop={10}
      onPress={() => void run(!card.enabled)}
      style={[styles.track, card.enabled ? { backgroundColor: colors.primary } : styles.off]}
    >
      <Text style={styles.text}>{card.enabled ? enabledText : '禁用'}</Text>
      <View style={styles.knob}>{pending && <Loading accessibilityLabel="处理中" />}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: { flexDirection: 'row', alignItems: 'center', gap: 6, padding: 3, borderRadius: 14 },
  off: { flexDirection: 'row-reverse', backgroundColor: '#6e6e6e' },
  text: { minWidth: 32, fontSize: 13, lineHeight: 22, textAlign: 'center', color: '#fff' },
  knob: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: '#fff',
  },
});
