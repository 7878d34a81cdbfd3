/*
 * Shows the details of one order as cards of labels and values, above buttons for the actions that
 * it allows. `useOrder` starts from the listed record and gives the order from which all cards and
 * buttons are derived; for a closing order `usePosition` adds the contract's number. Three plain
 * functions turn the order into fields, so they can be changed without touching the hooks.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { FieldsCard, type FieldsCardItem } from '@/components/FieldsCard';
import { GroupTitle } from '@/components/GroupTitle';
import type { BrokerOrder } from '@/services/http/api/options';
import { selectedParty, useAccountStore } from '@/stores/account';
import type { Id } from '@/utils/id';
import { formatThousandSeparator, isPositive } from '@/utils/number';
import { useOrder, usePosition } from '../presentRecords';
import { dateText } from '../rules/dates';
import { wanText } from '../rules/enquiries';
import { dealtPrice, entryWayText, isClosing, orderState, orderType } from '../rules/orders';
import { premiumText } from '../rules/premium';
import { useOptionOrderActions } from './useOptionOrderActions';

/** The details of an order, for `CommonPage`. `listed` is its record in the list from which the page was opened. */
export function OptionOrderDetail({ listed }: { listed: BrokerOrder }) {
  // The record's account, even if another one is selected later.
  const [account] = useState(() => selectedParty(useAccountStore.getState()));
  const order = useOrder(account.partyCode, listed);
  // A closing order only has the server's key of its position, and customers know the contract's number.
  const position = usePosition(account.partyCode, isClosing(order) ? order.tradeId : undefined);
  // Filtered on each render, so the buttons follow the order's state. The order of the actions
  // matters: the first one allowed becomes the primary button.
  const allowed = useOptionOrderActions(account).filter(({ isAllowed }) => isAllowed(order));
  // Undefined leaves out the whole trade card.
  const traded = HAS_TRADED.includes(order.currentState) ? tradedFields(order) : undefined;
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <FieldsCard
          title={<GroupTitle title="结构信息" />}
          list={structureFields(order, position?.tradeConfirmationId)}
        />
        <FieldsCard title={<GroupTitle title="下单信息" />} list={orderFields(order)} />
        {traded && <FieldsCard title={<GroupTitle title="成交信息" />} list={traded} />}
      </ScrollView>
      {allowed.length > 0 && (
        <BottomBtnContainer style={styles.buttons}>
          {allowed.map(({ label, run }, index) => {
            // The title is also the React key, so two actions allowed for the same order need
            // different labels.
            const title = label(order);
            return (
              <Button
                key={title}
                title={title}
                type={index === 0 ? 'primary' : 'secondary'}
                style={styles.button}
                onPress={() => run(order)}
              />
            );
          })}
        </BottomBtnContainer>
      )}
    </View>
  );
}

/** Only orders in these states can have trade data. */
const HAS_TRADED = ['COMPLETED', 'CANCELLED', 'PENDING_APPROVAL'];

/**
 * `contractId` is undefined while the position isn't known; a closing order then shows '--' in
 * that row. Other orders don't have the row at all.
 */
function structureFields(order: BrokerOrder, contractId: Id | undefined): FieldsCardItem[] {
  const { instrumentName, instrumentCode, strategyName, termWithUnit, effectiveDate, expiryDate } = order;
  return [
    ...(isClosing(order) ? [{ label: '合约ID', value: contractId || '--' }] : []),
    { label: '标的', value: `${instrumentName || '--'} ${instrumentCode || '--'}` },
    { label: '结构', value: strategyName || '--' },
    { label: '期限', value: termWithUnit || '--' },
    { label: '起始日', value: dateText(effectiveDate) },
    { label: isClosing(order) ? '平仓日' : '到期日', value: dateText(expiryDate) },
    { label: '期权费率', value: premiumText(order) },
  ];
}

function orderFields(order: BrokerOrder): FieldsCardItem[] {
  const { orderStrategy, ceilingPrice, twapStartTime, twapEndTime, twapAbsoluteMin } = order;
  const isTwap = orderStrategy === 'TWAP';
  // Pairs of label and value, where a falsy value means no row. A TWAP order with
  // `twapAbsoluteMin` 30 and both times set gets three rows, the last being '30分钟'; a
  // LIMITED_ORDER gets at most its price.
  const optional: [string, unknown][] = [
    ['限制价格', orderStrategy === 'LIMITED_ORDER' && ceilingPrice],
    ['开始时间', isTwap && twapStartTime],
    ['结束时间', isTwap && twapEndTime],
    ['相对时间', isTwap && twapAbsoluteMin && `${twapAbsoluteMin}分钟`],
  ];
  // `|| null` turns an order size of 0 into null, so that it is presented like a missing one.
  return [
    { label: '下单类型', value: orderType(order).text },
    { label: '下单规模', value: wanText(order.orderNotional || null) },
    { label: isClosing(order) ? '出场方式' : '进场方式', value: entryWayText(orderStrategy) },
    ...optional.filter(([, value]) => value).map(([label, value]) => ({ label, value: String(value) })),
  ];
}

function tradedFields(order: BrokerOrder): FieldsCardItem[] {
  // An opening order has a premium to show, a closing one a settlement amount. For an order that
  // is neither, `hasAmount` is false, and the settlement amount picked here isn't shown.
  const amount = order.brokerOrderType === 'OPEN' ? order.premiumFee : order.clientSettlementAmount;
  const hasAmount = order.brokerOrderType === 'OPEN' || isClosing(order);
  // An executed size that isn't positive goes to `wanText` as null instead of as a number, since
  // these states don't guarantee that anything was traded.
  return [
    { label: '成交状态', value: orderState(order).text },
    { label: '成交规模', value: wanText(isPositive(order.executeNotional) ? order.executeNotional : null) },
    { label: '成交价', value: formatThousandSeparator(dealtPrice(order)) },
    ...(hasAmount ? [{ label: isClosing(order) ? '结算金额' : '期权费', value: formatThousandSeparator(amount) }] : []),
  ];
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 10, padding: 12 },
  buttons: { gap: 12 },
  button: { flex: 1, minHeight: 40 },
});
