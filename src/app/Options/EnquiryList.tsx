/*
 * Loads the option enquiries, groups their lines into one card per enquiry and offers two filters.
 * The instrument goes into the query, while the status is applied here to the grouped result. Each
 * card shows an overall state derived from its lines and can fold away its table of quotes.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { Icon } from '@/components/Icon';
import {
  type SearchFilterItem,
  TimeAndStatusSearchContent,
} from '@/components/ListFilterBar/TimeAndStatusSearchContent';
import { ENQUIRY_STATES } from '@/config/options';
import { type Enquiry, groupEnquiries, overallState } from '@/features/options/rules/enquiries';
import { useOptionList } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { CardList } from './CardList';
import { OptionRecordCard } from './OptionRecordCard';
import { QuoteTable } from './QuoteTable';

/**
 * Must differ from the keys of ENQUIRY_STATES: these are spread after it into the options, and an
 * equal key would replace its label.
 */
const ALL = 'all';
/**
 * The names `state` and `instrumentId` have to match the keys of the screen's filter, because the
 * search bar hands its values straight to setFilter. The initial values equal those of the filter
 * too, so bar and list agree from the start.
 */
const FILTERS = [
  {
    type: 'status-filter',
    name: 'state',
    label: '询价状态',
    initialValue: ALL,
    options: {
      [ALL]: '所有状态',
      ...Object.fromEntries(Object.entries(ENQUIRY_STATES).map(([state, { text }]) => [state, text])),
    },
    width: '30%',
  },
  { type: 'instrument-filter', name: 'instrumentId', label: '股票代码', initialValue: null, width: '30%' },
] as const satisfies SearchFilterItem[];

/** Today's enquiries with the quotes received so far. */
export function EnquiryListScreen() {
  const navigation = useNavigation();
  const backgroundColor = useGlobalStore((store) => store.colors.secondBackground);
  const [filter, setFilter] = useState<{ state: string; instrumentId: string | null }>({
    state: ALL,
    instrumentId: null,
  });
  const { state, instrumentId } = filter;
  // The cleared filter is null, but the query wants undefined for "no instrument".
  const list = useOptionList('enquiries', { instrumentId: instrumentId ?? undefined });
  // Grouping comes before filtering, so a card keeps all its lines. If one of three lines has the
  // chosen state, the enquiry appears with all three, and its overall state is still worked out
  // from all of them. While rows are undefined this is empty, and CardList shows loading instead
  // of the empty text.
  const enquiries = groupEnquiries(list.rows ?? []).filter(
    ({ lines }) => state === ALL || lines.some(({ enquiryOrderStatus }) => enquiryOrderStatus === state),
  );
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isBack
        leftComponent="全部询价"
        bottomComponent={
          <TimeAndStatusSearchContent items={FILTERS} handleOrderList={setFilter} navigation={navigation} />
        }
      />
      <CardList
        list={list}
        cards={enquiries}
        idOf={({ orderId }) => orderId}
        emptyText="暂无询价数据~"
        renderCard={(enquiry) => <EnquiryCard enquiry={enquiry} />}
      />
    </View>
  );
}

/** The status when only some lines of an enquiry have a quote. */
const PARTIAL = { text: '部分报价', color: '#FDC500' };

/**
 * An overall state without an entry in ENQUIRY_STATES falls back to PARTIAL. Instrument, size and
 * currency come from the first line and stand for the whole enquiry.
 */
function EnquiryCard({ enquiry: { orderId, createdAt, first, lines } }: { enquiry: Enquiry }) {
  const color = useGlobalStore((store) => store.colors.common600);
  // Belongs to the single card and starts open. The 14 wide icon that toggles it is small, so
  // hitSlop extends the area to 54 by 34.
  const [isOpen, setOpen] = useState(true);
  return (
    <OptionRecordCard
      title={`询价单号: ${orderId}`}
      state={ENQUIRY_STATES[overallState(lines)] ?? PARTIAL}
      instrumentId={first.instrumentCode ?? ''}
      instrumentName={first.instrumentName}
      sizeLabel="询价规模"
      size={first.enquiryNotional}
      currency={first.instrumentTradingCurrency}
      time={createdAt}
      timeExtra={
        <Pressable
          accessibilityRole="button"
          aria-label={isOpen ? '收起报价' : '展开报价'}
          aria-expanded={isOpen}
          hitSlop={{ top: 10, bottom: 10, left: 20, right: 20 }}
          onPress={() => setOpen(!isOpen)}
        >
          <Icon name={isOpen ? 'chevron-thin-up' : 'chevron-thin-down'} size={14} color={color} />
        </Pressable>
      }
    >
      {isOpen && <QuoteTable lines={lines} />}
    </OptionRecordCard>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
