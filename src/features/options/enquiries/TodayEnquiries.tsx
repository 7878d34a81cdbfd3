/*
 * Lists enquiry lines in a wide table below a row of state chips. One list is loaded for all
 * states; the selected chip only filters its rows and picks the matching columns, so the query
 * stays the same when the state changes. `COLUMNS` drives both: its keys give the chips and the
 * `State` type, and its values lay out the table.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Chip } from '@/components/Chip';
import { InstrumentCell } from '@/components/InstrumentCell';
import { renderItem } from '@/components/InstrumentLabel';
import { NothingListed } from '@/components/NothingListed';
import { StateMark } from '@/components/StateMark';
import { TwoNumbers } from '@/components/TwoNumbers';
import { type WideColumn, WideTable } from '@/components/WideTable';
import { ENQUIRY_STATES } from '@/config/options';
import type { EnquirySubOrder } from '@/stores/account';
import { useOptionList } from '@/stores/account/hooks';
import { idText } from '@/utils/id';
import { orderedSize, quotedPriceText, wanText } from '../rules/enquiries';
import { OrderFromQuote } from './OrderFromQuote';

type Column = WideColumn<EnquirySubOrder>;

const instrument: Column = {
  title: ['名称', '代码'],
  dataIndex: 'instrumentCode',
  width: 110,
  position: 'left',
  // `render` gets the value of the `dataIndex` field and then the whole row. The row's
  // `instrumentCode` serves as the instrument's id here.
  render: (instrumentId, { instrumentName, quote }) => <InstrumentCell {...{ instrumentId, instrumentName, quote }} />,
};
const term: Column = {
  title: ['期限', '结构'],
  dataIndex: 'termWithType',
  width: 82,
  position: 'left',
  render: (headerTitle, { strategyName }) => renderItem({ headerTitle, bottomTitle: strategyName }),
};

/** The columns for each state. Cancelled lines appear only in the full list. */
const COLUMNS = {
  CREATED: [
    instrument,
    term,
    {
      title: '询价规模',
      dataIndex: 'enquiryNotional',
      width: 90,
      position: 'flex-end',
      render: (size) => <TwoNumbers top={wanText(size)} />,
    },
  ],
  REPLIED: [
    instrument,
    term,
    {
      title: ['报价', '规模'],
      dataIndex: 'quotedPrice',
      width: 84,
      position: 'flex-end',
      // The size is the one the quote is for, not the enquired one that the `CREATED` columns
      // show.
      render: (_, line) => <TwoNumbers top={quotedPriceText(line)} bottom={wanText(line.quotedNotional)} />,
    },
    {
      title: '操作',
      dataIndex: 'enquiryOrderStatus',
      width: 62,
      position: 'flex-end',
      // A state missing from `ENQUIRY_STATES` is shown by its raw code, as on the chips.
      render: (state, line) => (
        <>
          <OrderFromQuote line={line} />
          <StateMark {...(ENQUIRY_STATES[state] ?? { text: state })} />
        </>
      ),
    },
  ],
  ORDERED: [
    instrument,
    term,
    {
      title: '报价',
      dataIndex: 'quotedPrice',
      width: 62,
      position: 'flex-end',
      render: (_, line) => <TwoNumbers top={quotedPriceText(line)} />,
    },
    {
      title: '下单规模',
      dataIndex: 'orderDTOS',
      width: 70,
      position: 'flex-end',
      // The size is worked out from the whole line, so the value of the `dataIndex` field goes
      // unused.
      render: (_, line) => <TwoNumbers top={wanText(orderedSize(line))} />,
    },
  ],
} as const satisfies Record<string, readonly Column[]>;
/**
 * `satisfies` checks the columns but keeps the literal keys; a `Record<string, …>` annotation
 * would widen this type to string.
 */
type State = keyof typeof COLUMNS;
/**
 * `Object.keys` keeps the order in which the keys are written, so the chips read CREATED, REPLIED,
 * ORDERED. A new state needs only another entry in `COLUMNS`.
 */
const STATES = Object.keys(COLUMNS) as State[];

interface TodayEnquiriesProps {
  /** Only enquiries about this underlying. */
  instrumentId?: string;
  isShown?: boolean;
}

/** Today's enquiry lines, filtered by state, on a page that scrolls as a whole. */
export function TodayEnquiries({ instrumentId, isShown }: TodayEnquiriesProps) {
  const { rows, hasFailed, reload } = useOptionList('enquiries', { instrumentId }, { isShown });
  const [state, setState] = useState<State>('CREATED');
  // Rows that haven't loaded give an empty array as well, so `NothingListed` is told the
  // difference by `rows !== undefined`. With two CREATED rows and a cancelled one, the ORDERED
  // chip finds none and shows the empty text, though the list is ready.
  const found = rows?.filter(({ enquiryOrderStatus }) => enquiryOrderStatus === state) ?? [];
  // The table's key is the state, so a switch mounts a new table instead of giving other columns
  // to the old one.
  return (
    <View>
      <View accessibilityRole="tablist" style={styles.states}>
        {STATES.map((one) => (
          <Chip
            key={one}
            title={ENQUIRY_STATES[one]?.text ?? one}
            isSelected={one === state}
            onPress={() => setState(one)}
          />
        ))}
      </View>
      {found.length > 0 ? (
        <WideTable key={state} columns={COLUMNS[state]} rows={found} idOf={({ subOrderId }) => idText(subOrderId)} />
      ) : (
        <NothingListed isReady={rows !== undefined} isLoading={!hasFailed} text="暂无当日询价~" onRetry={reload} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ states: { flexDirection: 'row', gap: 8, paddingVertical: 8 } });
