/*
 * Lists the customer's applications for trade accounts in a collapsible table and opens a sheet
 * with the terms of a chosen one. The applications come from the account store and are filtered to
 * those with swap or option terms. A press on '详情' puts the row into `selected`, which both opens
 * the sheet and supplies its content; closing clears it again. The predicates and the wording of
 * the status come from `pendingAccounts`, where the table and the sheet use different checks: the
 * `Terms` ones admit a row, the `Card` ones choose the cards.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CustomCollapsePanel } from '@/components/CustomCollapse';
import { CustomTable, type TableColumn } from '@/components/CustomTable';
import { ExplainButton } from '@/components/ExplainButton';
import { FieldsCard } from '@/components/FieldsCard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { ScrollSheet } from '@/components/ScrollSheet';
import { globalFont } from '@/components/styles';
import type { PendingTradeAccount } from '@/services/http/api/accounts';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { recordTime } from '@/utils/chinaTime';
import { formatAmount, preciseTimesWithBigNumber } from '@/utils/number';
import { hasOptionCard, hasOptionTerms, hasSwapCard, hasSwapTerms, statusOf } from './pendingAccounts';

/** The customer's applications for trade accounts; renders nothing without any. */
export function PendingApproval() {
  const colors = useGlobalStore((state) => state.colors);
  const headerColor = useQuietColor();
  const pending = useAccountStore((state) => state.trsPendingApprovalList);
  // Holds the application itself, not its row number, so the sheet keeps its content even if the
  // list in the store changes meanwhile.
  const [selected, select] = useState<PendingTradeAccount>();
  const applications = pending.filter((one) => hasSwapTerms(one) || hasOptionTerms(one));
  // Has to come after the hooks: React needs the same hooks in the same order on each render, also
  // when the list turns from empty to filled.
  if (applications.length === 0) return null;

  // The widths add up to the full row, 30 + 25 + 27 + 18 = 100%, so widening one column means
  // narrowing another.
  const columns: TableColumn<PendingTradeAccount>[] = [
    {
      title: '申请时间',
      width: '30%',
      position: 'flex-start',
      style: styles.first,
      dataIndex: 'applyDateTime',
      render: (time) => <Time text={time} />,
    },
    {
      title: '开通业务',
      width: '25%',
      position: 'flex-start',
      dataIndex: 'businessScopes',
      render: (scopes) => <Businesses scopes={scopes} />,
    },
    {
      title: '审批状态',
      width: '27%',
      position: 'flex-start',
      dataIndex: 'approvalStatus',
      // Takes the whole row instead of the cell's value, because `statusOf` needs the application
      // and a rejection also shows its note.
      render: (_, application) => <Status application={application} />,
    },
    {
      title: '操作',
      width: '18%',
      position: 'flex-start',
      dataIndex: 'approvalStatus',
      // The cell's value is ignored here too; the button needs the row to select it. The `hitSlop`
      // reaches furthest to the left, 20 against 10 on the other sides.
      render: (_, application) => (
        <Pressable
          accessibilityRole="button"
          hitSlop={{ top: 10, right: 10, bottom: 10, left: 20 }}
          onPress={() => select(application)}
        >
          <Text style={[styles.text, { color: colors.textLink }]}>详情</Text>
        </Pressable>
      ),
    },
  ];
  return (
    <>
      <CustomCollapsePanel
        defaultActive
        title={<Text style={[styles.title, { color: colors.text }]}>以下交易账户正在审批中</Text>}
      >
        <CustomTable
          columns={columns}
          data={applications}
          uniqueKey={(_, index) => index}
          rowHeight={40}
          headerTextStyle={{ fontSize: 13, color: headerColor }}
          noScrollEnabled
          isFromMainTab
        />
      </CustomCollapsePanel>
      <Details application={selected} onClose={() => select(undefined)} />
    </>
  );
}

/** As "MM/DD HH:mm". */
function Time({ text }: { text?: string | null }) {
  // From a text such as "2024-03-05 14:30:00", `slice(5, 16)` leaves "03-05 14:30", and `replace`
  // with a string changes the first hyphen, which gives "03/05 14:30". An empty text stays empty
  // through both steps and ends as '--'.
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <Text numberOfLines={1} style={[styles.text, globalFont.numberRegular, { color }]}>
      {recordTime(text, '').slice(5, 16).replace('-', '/') || '--'}
    </Text>
  );
}

function Businesses({ scopes }: { scopes?: PendingTradeAccount['businessScopes'] }) {
  const colors = useGlobalStore((state) => state.colors);
  // Without scopes both flags are undefined and the cell stays empty. The bar needs both flags, so
  // a single business stands without a separator.
  const hasSwap = scopes?.includes('SWAP');
  const hasOption = scopes?.includes('OPTION');
  return (
    <View style={styles.businesses}>
      {hasSwap && <Text style={[styles.text, { color: colors.info }]}>互换</Text>}
      {hasSwap && hasOption && <View style={[styles.bar, { backgroundColor: colors.border }]} />}
      {hasOption && <Text style={[styles.text, { color: colors.warning }]}>期权</Text>}
    </View>
  );
}

/**
 * A rejected application gets its status as a button that explains the reason, other states are
 * plain text. `||` rather than `??` lets an empty note show as '--' too.
 */
function Status({ application }: { application: PendingTradeAccount }) {
  const colors = useGlobalStore((state) => state.colors);
  const { text, color } = statusOf(application, colors);
  return (
    <View style={styles.status}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      {application.approvalStatus === 'REJECTED' ? (
        <ExplainButton
          text={<Text style={[styles.text, { color: colors.text }]}>{text}</Text>}
          title="拒绝原因"
          contentText={application.approvalNote || '--'}
        />
      ) : (
        <Text style={[styles.text, { color: colors.text }]}>{text}</Text>
      )}
    </View>
  );
}

/**
 * The sheet is visible exactly while there is an application. `onClose` must therefore clear the
 * selection, or the sheet would stay open. An application can have both cards, and the divider
 * appears just in that case.
 */
function Details({ application, onClose }: { application?: PendingTradeAccount; onClose: () => void }) {
  const divider = useGlobalStore((state) => state.colors.border);
  return (
    <ScrollSheet title="审批详情" visible={application !== undefined} onClose={onClose}>
      {application && hasSwapCard(application) && (
        <FieldsCard title="互换" list={swapTerms(application)} styles={cardStyles} />
      )}
      {application && hasSwapCard(application) && hasOptionCard(application) && (
        <View style={[styles.divider, { backgroundColor: divider }]} />
      )}
      {application && hasOptionCard(application) && (
        <FieldsCard title="期权" list={optionTerms(application)} styles={cardStyles} />
      )}
    </ScrollSheet>
  );
}

/**
 * The buying power is computed here as margin times leverage: a margin of 100000 with a ratio of 3
 * gives 300000. A missing factor counts as 0 and makes the product 0, while the margin's own line
 * gets the raw value to format.
 */
const swapTerms = ({ marginCurrency, marginAmount, leverageRatio }: PendingTradeAccount) => [
  { label: '币种', value: marginCurrency },
  { label: '保证金额度', value: formatAmount(marginAmount) },
  { label: '杠杆比例', value: leverageRatio },
  { label: '可用购买力', value: formatAmount(preciseTimesWithBigNumber(marginAmount || 0, leverageRatio || 0)) },
];

/**
 * Options have their own margin fields, separate from those of the swap, and no leverage, hence no
 * buying power.
 */
const optionTerms = ({ optionMarginCurrency, optionMarginAmount }: PendingTradeAccount) => [
  { label: '币种', value: optionMarginCurrency },
  { label: '保证金额度', value: formatAmount(optionMarginAmount) },
];

const styles = StyleSheet.create({
  title: { fontSize: 14, lineHeight: 20 },
  text: { fontSize: 13, lineHeight: 20 },
  first: { paddingLeft: 16 },
  businesses: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  bar: { width: 1, height: 12 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 4, height: 4, borderRadius: 2 },
  divider: { height: 1, marginHorizontal: 16 },
});

/**
 * `as const` keeps '700' a literal type; as a plain `string` it wouldn't fit the `fontWeight` of a
 * text style.
 */
const cardStyles = { headerTitleStyle: { fontWeight: '700' } } as const;
