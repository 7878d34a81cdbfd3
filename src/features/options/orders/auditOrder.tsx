/*
 * Asks the customer to decide on a broker's request about an order. `askToAudit` opens one of two
 * dialogs: a refusal that can be approved or left alone, or proposed modifications that can be
 * approved or rejected. Both hand their request to the `send` that they get from `decide`. An
 * approval of modifications first goes through `areCurrent` in `useModifications`, which loads
 * them again and compares them with what was on screen.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { useIsRead } from '@/components/hooks/useIsRead';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { globalFont } from '@/components/styles';
import { TextField } from '@/components/TextField';
import { Toast } from '@/components/Toast';
import {
  auditPassModifyInfoApi,
  auditPassOrderApi,
  auditRejectModifyInfoApi,
  type BrokerOrder,
  getOrderModifyInfosApi,
} from '@/services/http/api/options';
import { latestOnly } from '@/services/http/latestOnly';
import type { AccountOptions, CallOptions } from '@/services/http/types';
import { sessionNumber } from '@/services/session';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { type ShownModification, shownModifications } from '../rules/modifications';
import { decisionBody } from '../rules/orderBodies';
import { auditOf } from '../rules/orders';
import { decide, type SendDecision } from './decide';
import { OrderName } from './OrderName';

/** Asks the customer to decide on what the broker wants to do with an order. */
export const askToAudit = (order: BrokerOrder, account: Id): Promise<void> =>
  decide('audit', order, (send) => {
    // Taken once, as the dialog is made, so the request carries the account and session of that
    // moment even if they change while the customer is thinking.
    const options = { account, session: sessionNumber() };
    return auditOf(order) === 'modification'
      ? customAlert({
          title: '审核',
          // This dialog has no buttons of its own: the content draws them, since they depend on
          // its loading and pending state, and closes the dialog through `close`.
          content: (close) => <ModificationAudit {...{ order, options, send, close }} />,
          buttons: [],
        })
      : customAlert({
          title: '确认',
          content: <Refusal order={order} />,
          buttons: [
            { text: '取消', style: 'cancel' },
            {
              text: '通过',
              style: 'primary',
              // Approving here means agreeing to the broker's refusal of the order.
              onPress: () => send(() => auditPassOrderApi({ ...decisionBody(order, ''), role: 'PARTY_A' }, options)),
            },
          ],
        });
  });

/** The broker wants to refuse the order. */
function Refusal({ order }: { order: BrokerOrder }) {
  const quietColor = useQuietColor();
  return (
    <>
      <OrderName order={order} />
      <Text style={[styles.refusal, { color: quietColor }]}>申请拒绝原因：{order.latestComments || '-'}</Text>
    </>
  );
}

interface ModificationAuditProps {
  order: BrokerOrder;
  options: AccountOptions;
  /**
   * Takes a function that makes the request, so nothing goes out before `send` calls it.
   */
  send: SendDecision;
  close: () => void;
}

/**
 * The proposed changes, with buttons to approve or reject them. They can only be approved while they are the ones on
 * screen: the broker may have proposed others meanwhile.
 */
function ModificationAudit({ order, options, send, close }: ModificationAuditProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { modifications, hasFailed, reload, areCurrent } = useModifications(order.id, options.account);
  const [reason, setReason] = useState('');
  // `pending` covers the check as well as the request, and disables the field and all three
  // buttons during both.
  const { run, pending } = usePendingAction(async (isApproved: boolean) => {
    const body = decisionBody(order, reason);
    // Only an approval depends on the changes being current. A rejection skips the check, so it
    // also works when they couldn't be loaded. Returning early leaves the dialog open with the
    // latest changes or a retry.
    if (isApproved && !(await areCurrent())) return undefined;
    const request = () =>
      isApproved
        ? auditPassModifyInfoApi({ ...body, role: 'PARTY_A' }, options)
        : auditRejectModifyInfoApi({ ...body, issue: 'reject' }, options);
    // Closes only after success. The handler is the second argument of `then` and not a `catch`,
    // so it doesn't swallow an error thrown by `close` itself.
    return send(request).then(close, () => {
      // refused: the customer has seen the reason and can try again
    });
  });
  // A failed reload keeps the earlier changes, so the list and the retry can be on screen
  // together; `Loading` appears only while there is neither. Approval stays disabled until some
  // changes have been loaded.
  return (
    <>
      <OrderName order={order} />
      {modifications && <Modifications list={modifications} />}
      {hasFailed && <LoadFailed size={0} onRetry={reload} />}
      {!modifications && !hasFailed && <Loading />}
      <TextField
        value={reason}
        onChangeText={setReason}
        maxLength={20}
        disabled={pending}
        placeholder="请输入拒绝理由（不超过20个字符）"
        style={[styles.reason, { backgroundColor: colors.inputBgColor }]}
      />
      <View style={styles.buttons}>
        <Button title="取消" type="text" size="small" disabled={pending} style={styles.button} onPress={close} />
        <Button
          title="拒绝"
          type="danger"
          size="small"
          disabled={pending}
          style={styles.button}
          onPress={() => run(false)}
        />
        <Button
          title="通过"
          size="small"
          disabled={pending || !modifications}
          style={styles.button}
          onPress={() => run(true)}
        />
      </View>
    </>
  );
}

const UPDATED = '修改内容已更新，请重新确认';

function useModifications(orderId: Id, account: Id) {
  // Made once in a state initializer: each render has to use the same wrapper, or `load.abort` on
  // closing would not reach the loads started by later renders.
  const [load] = useState(() =>
    latestOnly((id: Id, options?: CallOptions) => getOrderModifyInfosApi(id, { ...options, account, isQuiet: true })),
  );
  const [modifications, setModifications] = useState<ShownModification[]>();
  // Whether the changes on screen replaced earlier ones; it only chooses the message for a
  // customer who hasn't read them yet.
  const [isUpdated, setUpdated] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  // Has three outcomes that `areCurrent` tells apart: the changes when loaded, undefined after a
  // failure, and null when there is no result to act on.
  const reload = async () => {
    setHasFailed(false);
    const result = await load(orderId);
    if (!result) return null; // the dialog is closed
    // An answer with an error counts as a failure like a missing one. An empty list is truthy, so
    // it counts as loaded and shows that there are no changes.
    const latest = result.data && !result.data.error ? shownModifications(result.data.payLoad) : undefined;
    if (latest) {
      setModifications(latest);
      setUpdated(modifications !== undefined); // others were on screen before
    } else setHasFailed(true);
    return latest;
  };
  // Each load creates new objects, so the changes are compared by their text and not by reference.
  const shown = JSON.stringify(modifications);
  const isRead = useIsRead(shown);
  /**
   * Loads the changes again. Resolves to whether they are still the ones that the customer has read on screen, and tells
   * if they aren't.
   */
  const areCurrent = async () => {
    // Checked before the request, as changes that the customer hasn't read can't be approved,
    // whether or not they are still current.
    if (!isRead()) {
      Toast.info(isUpdated ? UPDATED : '请先确认修改内容');
      return false;
    }
    // Also puts newer changes on screen, ready for the next attempt. `shown` still holds the text
    // from the render in which the button was pressed, so the comparison below is with what the
    // customer saw.
    const latest = await reload();
    if (latest === null) return false;
    // If a change to 11 was on screen and the broker now proposes 12, the texts differ and nothing
    // is sent. After a failure `latest` is undefined, which doesn't equal the text on screen
    // either, so a failed check blocks the approval too.
    const isSame = JSON.stringify(latest) === shown;
    if (!isSame) Toast.info(latest ? UPDATED : '修改内容加载失败，操作未提交，请重试');
    return isSame;
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the dialog opens
  useEffect(() => {
    void reload();
    // React runs this as the cleanup when the dialog closes.
    return load.abort;
  }, []);
  return { modifications, hasFailed, reload, areCurrent };
}

function Modifications({ list }: { list: readonly ShownModification[] }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  if (list.length === 0) return <Text style={[styles.none, { color: quietColor }]}>暂无修改信息</Text>;
  // The rows hold no state and the list is replaced as a whole, so the index will do as their key.
  return (
    <ScrollView style={styles.list}>
      <View style={styles.line}>
        <Text style={[styles.value, { color: quietColor }]}>修改前</Text>
        <Text style={[styles.value, styles.after, { color: quietColor }]}>修改后</Text>
      </View>
      {list.map(({ label, before, after }, index) => (
        <View key={index} style={[styles.modification, { borderTopColor: colors.border }]}>
          <Text style={{ color: quietColor }}>{label}</Text>
          <View style={styles.line}>
            <Text style={[styles.value, { color: colors.text }]}>{before}</Text>
            <Icon name="arrow-right" size={14} color={quietColor} />
            <Text style={[styles.value, styles.after, { color: colors.text }]}>{after}</Text>
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * `flexGrow: 0` keeps a short list as tall as its rows; beyond 320 it scrolls, so a long one
 * doesn't push the reason and the buttons away.
 */
const styles = StyleSheet.create({
  refusal: { fontSize: 14, lineHeight: 22 },
  none: { paddingVertical: 12, textAlign: 'center' },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 320 },
  modification: { gap: 4, paddingVertical: 8, borderTopWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  value: { ...globalFont.numberRegular, flex: 1, fontSize: 15, lineHeight: 22 },
  after: { textAlign: 'right' },
  reason: { height: 40, marginTop: 12, paddingHorizontal: 10, borderRadius: 6 },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 16 },
  button: { flex: 1, minHeight: 36 },
});
