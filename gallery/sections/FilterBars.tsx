/*
 * Shows two kinds of filter bar with two, three and four filters, and prints what they hand back.
 * The filter definitions are constants shared among the bars, which take them as `items` and all
 * call the same `handleOrderList`. That callback turns the values into JSON and puts them at the
 * head of a list in state. The list is drawn below the headers, so the newest report stands first,
 * whichever bar sent it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { TimeAndStatusModalSearchContent } from '@/components/ListFilterBar/TimeAndStatusModalSearchContent';
import { TimeAndStatusSearchContent } from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import type { SearchFilterItem } from '@/components/ListFilterBar/types';
import { useGlobalStore } from '@/stores/global';

/**
 * `as const` keeps the literal types while `satisfies` still checks the shape. The width of 75%
 * leaves 25% for `status`, so the two fill one row.
 */
const dateRange = {
  type: 'date-range',
  name: 'dateRange',
  label: '选择日期范围',
  initialValue: { startDate: '2025-03-05', endDate: '2025-03-12' },
  width: '75%',
  quickSelectors: ['today', 'week', 'month'],
} as const satisfies SearchFilterItem;

const status = {
  type: 'status-filter',
  name: 'status',
  label: '订单状态',
  initialValue: 'all',
  width: '25%',
  options: {
    all: '全部',
    New: '已报',
    PartiallyFilled: '部分成交',
    Filled: '全部成交',
    Canceled: '已撤单',
    PartiallyCanceled: '部分成交后撤单，余量已撤',
    Rejected: '已拒绝',
  },
} as const satisfies SearchFilterItem;

/**
 * In the third bar this 33% joins a copy of `status` narrowed to 33% and `instrument` at 34%,
 * which makes exactly 100%.
 */
const currency = {
  type: 'status-filter',
  name: 'currency',
  label: '币种',
  initialValue: 'all',
  width: '33%',
  options: { all: '全部', CNY: '人民币', USD: '美元', HKD: '港币' },
} as const satisfies SearchFilterItem;

const instrument = {
  type: 'instrument-filter',
  name: 'instrument',
  label: '标的',
  initialValue: '',
  width: '34%',
} as const satisfies SearchFilterItem;

/** Three headers with a filter bar each, above the page that the bars' panels cover. */
export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  const [reports, setReports] = useState<string[]>([]);
  // The updater form builds on the latest list, so two reports in quick succession are both kept.
  const report = (values: object) => setReports((earlier) => [JSON.stringify(values), ...earlier]);
  return (
    <View style={{ flex: 1, backgroundColor: colors.background }}>
      <CustomHeader
        leftComponent="交易记录"
        bottomComponent={<TimeAndStatusSearchContent items={[dateRange, status]} handleOrderList={report} />}
      />
      <CustomHeader
        leftComponent="资金流水"
        style={styles.second}
        bottomComponent={
          <TimeAndStatusModalSearchContent items={[dateRange, status, currency, instrument]} handleOrderList={report} />
        }
      />
      <CustomHeader
        leftComponent="全部询价"
        style={styles.third}
        bottomComponent={
          <TimeAndStatusSearchContent
            items={[{ ...status, width: '33%' }, currency, instrument]}
            handleOrderList={report}
          />
        }
      />
      {reports.map((values, index) => (
        <Text key={index} style={{ color: colors.textTertiary }}>
          {values}
        </Text>
      ))}
    </View>
  );
}

/**
 * Later siblings are painted over earlier ones by default. The falling values turn this round, so
 * a panel opened from the second header lies over the third.
 */
const styles = StyleSheet.create({ second: { zIndex: 9 }, third: { zIndex: 8 } });
