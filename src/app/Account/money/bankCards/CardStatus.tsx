/*
 * Shows a card's status as text beside a switch, in a dialog titled with the bank's name.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { CardDialog } from './CardDialog';
import { StatusSwitch, type StatusSwitchProps } from './StatusSwitch';

/**
 * The text of the enabled switch is left out because this dialog sets it itself; the card and its
 * change are handed on to the switch.
 */
interface CardStatusProps extends Omit<StatusSwitchProps, 'enabledText'> {
  visible: boolean;
  bankName: string;
  onClose: () => void;
}

/** Shows whether a card is enabled, with a switch to change it. */
export function CardStatus({ visible, bankName, onClose, ...props }: CardStatusProps) {
  const color = useGlobalStore((state) => state.colors.text);
  // Pressing the switch doesn't close the dialog. The text and the switch both read the card, so
  // they turn together when a newer record arrives.
  return (
    <CardDialog visible={visible} title={bankName} onClose={onClose}>
      <View style={styles.row}>
        <Text style={[styles.text, { color }]}>{props.card.enabled ? '启用' : '禁用'}</Text>
        <StatusSwitch enabledText="启用" {...props} />
      </View>
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 40 },
  text: { flex: 1, fontSize: 16, lineHeight: 22 },
});
