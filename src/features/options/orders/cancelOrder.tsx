import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { TextField } from '@/components/TextField';
import { type BrokerOrder, optionCancelOrderApi } from '@/services/http/api/options';
import type { AccountOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { useGlobalStore } from '@/stores/global';
import { decisionBody } from '../rules/orderBodies';
import { decide, type SendDecision, stayOpen } from './decide';
import { OrderName } from './OrderName';

/**
 * Asks the customer to confirm the cancellation of an order of this trade account. Resolves to whether it may have been
 * cancelled.
 */
export const askToCancel = (order: BrokerOrder, account: string): Promise<boolean> =>
  decide('cancellation', (send) => {
    const options = { account, session: sessionNumber() };
    return customAlert({
      title: '撤单确认',
      content: (close) => <Cancellation {...{ order, options, send, close }} />,
      buttons: [],
    });
  });

interface CancellationProps {
  order: BrokerOrder;
  options: AccountOptions;
  send: SendDecision;
  close: () => void;
}

function Cancellation({ order, options, send, close }: CancellationProps) {
  const colors = useGlobalStore((state) => state.colors);
  const [reason, setReason] = useState('');
  const { run, pending } = usePendingAction(() =>
    send(() => optionCancelOrderApi(decisionBody(order, reason), options)).then(close, stayOpen),
  );
  return (
    <>
      <OrderName order={order} />
      <TextField
        multiline
        value={reason}
        onChangeText={setReason}
        maxLength={200}
        disabled={pending}
        placeholder="请输入撤单原因..."
        style={[styles.field, { backgroundColor: colors.inputBgColor }]}
        inputStyle={styles.input}
      />
      <View style={styles.buttons}>
        <Button title="取消" type="text" size="small" disabled={pending} style={styles.button} onPress={close} />
        <Button title="确认撤单" type="danger" size="small" style={styles.button} onPress={run} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  field: { alignSelf: 'stretch', minHeight: 64, maxHeight: 140, paddingHorizontal: 10, borderRadius: 6 },
  input: { alignSelf: 'stretch', paddingVertical: 8, fontSize: 14, textAlignVertical: 'top' },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 16 },
  button: { flex: 1, minHeight: 36 },
});
