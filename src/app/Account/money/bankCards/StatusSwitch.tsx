/*
 * Draws a switch for the status of a card, with a text and a knob side by side. It keeps no state
 * of its own: a press asks for the opposite of the card's status, and the switch turns only when a
 * newer card comes in. Until then it is disabled and the knob shows a loading sign.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Loading } from '@/components/Loading';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { useGlobalStore } from '@/stores/global';
import type { CardChange } from './useCardChange';

export interface StatusSwitchProps {
  /** The text inside the switch of an enabled card; that of a disabled one is "禁用". */
  enabledText: string;
  card: BankAccountRecord;
  change: CardChange;
}

/** Enables or disables a card as soon as it is pressed. */
export function StatusSwitch({ enabledText, card, change: { pending, setEnabled } }: StatusSwitchProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel="启用银行卡"
      accessibilityState={{ busy: pending }}
      aria-checked={card.enabled}
      disabled={pending}
      hitSlop={10}
      onPress={() => setEnabled(!card.enabled)}
      style={[styles.track, card.enabled ? { backgroundColor: colors.primary } : styles.off]}
    >
      <Text style={styles.text}>{card.enabled ? enabledText : '禁用'}</Text>
      <View style={styles.knob}>{pending && <Loading accessibilityLabel="处理中" />}</View>
    </Pressable>
  );
}

/**
 * A disabled card reverses the row, which puts the knob on the left. The knob of 22 and the
 * padding of 3 on both sides make the track 28 high, so a radius of 14 rounds its ends fully; with
 * the hit slop of 10, the touch area is 48 high.
 */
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
