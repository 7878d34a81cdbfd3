/*
 * Lets the customer cancel an order after confirming and, if wanted, giving a reason.
 * `askToCancel` goes through `decide`, which opens no dialog while an earlier decision about the
 * order is being sent and otherwise supplies `send`. The text typed in `Reason` reaches the
 * confirm button through a variable that both closures share.
 */
import { StyleSheet } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { TextField } from '@/components/TextField';
import { type BrokerOrder, optionCancelOrderApi } from '@/services/http/api/options';
import { sessionNumber } from '@/services/session';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { decisionBody } from '../rules/orderBodies';
import { decide } from './decide';
import { OrderName } from './OrderName';

/** Asks the customer to confirm the cancellation of an order of this trade account. */
export const askToCancel = (order: BrokerOrder, account: Id): Promise<void> =>
  decide('cancellation', order, (send) => {
    // Read when the dialog opens, so the request carries the session number of that moment and not
    // of the press.
    const options = { account, session: sessionNumber() };
    let reason = '';
    return customAlert({
      title: '撤单确认',
      content: <Reason order={order} onChange={(text) => (reason = text)} />,
      buttons: [
        { text: '取消', style: 'cancel' },
        {
          text: '确认撤单',
          style: 'destructive',
          // The body is built at the press, with the reason typed so far. A refusal rejects the
          // returned promise and `reason` keeps its text, so a second press sends it again.
          onPress: () => send(() => optionCancelOrderApi(decisionBody(order, reason), options)),
        },
      ],
    });
  });

function Reason({ order, onChange }: { order: BrokerOrder; onChange: (text: string) => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <>
      <OrderName order={order} />
      <TextField
        multiline
        maxLength={200}
        placeholder="请输入撤单原因..."
        onChangeText={onChange}
        style={[styles.field, { backgroundColor: colors.inputBgColor }]}
        inputStyle={styles.input}
      />
    </>
  );
}

const styles = StyleSheet.create({
  field: { alignSelf: 'stretch', minHeight: 64, maxHeight: 140, paddingHorizontal: 10, borderRadius: 6 },
  input: { alignSelf: 'stretch', paddingVertical: 8, fontSize: 14, textAlignVertical: 'top' },
});
