/*
 * Shows the parts of the market pages: tabs, the instrument table, titles, tab cards and small
 * price charts. The sample instruments go to the quote board when the module loads, and the table
 * rows also get them as props. `Section` holds the sort order, the tab and the board, and passes
 * each down with its setter.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/components/Button';
import { HeaderTabs } from '@/components/HeaderTabs';
import { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
import { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
import { InstrumentTitle } from '@/components/InstrumentTitle';
import { PagedCards } from '@/components/PagedCards';
import { Sparkline } from '@/components/Sparkline';
import { TabCard } from '@/components/TabCard';
import { useGlobalStore } from '@/stores/global';
import { quoteBoard, quoteClock } from '@/stores/market/quoteBoard';
import type { Instrument, Quote } from '@/utils/instrument';
import { type InstrumentOrder, nextOrder } from '@/utils/instrumentSorting';
import { sleepMs } from '@/utils/sleep';
import { toSparkline } from '@/utils/sparkline';
import { Example, Examples } from '../Example';

/**
 * Leaves `quote` undefined when it isn't given, which is how an instrument without any prices is
 * made.
 */
const share = (instrumentId: string, instrumentName: string, quote?: Quote): Instrument => ({
  instrumentId,
  instrumentName,
  quote,
});

/**
 * The prices run from 0.001 to 712345.67, with changes up, down and zero. The suspended and the
 * delisted stock have no latest price, only yesterday's close and a trading status; the last entry
 * has no quote at all.
 */
const instruments = [
  share('609001.SH', '砚池文创', { latestPrice: 23.95, priceChangePercentage: 0.0114 }),
  share('609002.SH', '一个名字足足有二十个汉字的证券简称也要放得下', {
    latestPrice: 68.15,
    priceChangePercentage: -0.1,
  }),
  share('88904.HK', '价格极低', { latestPrice: 0.001, priceChangePercentage: -0.5 }),
  share('KBRQ.US', '价格极高', { latestPrice: 712345.67, priceChangePercentage: 12.3456 }),
  share('HSI.HK', '没有涨跌', { latestPrice: 19874.25, priceChangePercentage: 0 }),
  share('609013.SH', '停牌的股票', { yesterdayClosePrice: 13.05, tradingStatus: 3 }),
  share('609014.SH', '退市的股票', { yesterdayClosePrice: 1.12, tradingStatus: 2 }),
  share('609099.SH', '没有行情'),
];
// Must run before the first render: the `InstrumentTitle` examples below pass only an id, so the
// names have to come from elsewhere.
quoteBoard.putLoaded(instruments, quoteClock());

const boards = [
  { key: 'all', title: '全部' },
  { key: 'main', title: '当日询价' },
  { key: 'growth', title: '创业板' },
];
/**
 * Also shown reversed. The series doesn't read the same backwards, so `keyOf`, which joins the
 * prices, gives the two cards different keys.
 */
const prices = [5, 4, 6, 7, 6, 8, 9, 7, 6, 8];

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // Undefined until a column is pressed. The header reports only the pressed column, and
  // `nextOrder` works out the new order from that and the current one. The rows below keep their
  // places, as they are mapped straight from `instruments`.
  const [order, setOrder] = useState<InstrumentOrder>();
  const [tab, setTab] = useState(1);
  // Shared by all the tab cards, so a choice in one moves the others. The last card lists just the
  // first two boards.
  const [board, setBoard] = useState('all');
  const sparkline = { width: 90, height: 30 };
  // Four days at three columns are one more than fits side by side. The second `PagedCards` has no
  // items and shows the loading state.
  return (
    <Examples>
      <Example name="HeaderTabs">
        <HeaderTabs titles={['全部', '沪深', '港股']} activeIndex={tab} onChange={setTab} />
      </Example>
      <Example name="InstrumentHeader and InstrumentRow">
        <InstrumentHeader
          order={order}
          onSort={(type) => setOrder(nextOrder(order, type, true))}
          onRefresh={() => sleepMs(2000)}
        />
        {instruments.map((instrument) => (
          <InstrumentRow key={instrument.instrumentId} instrument={instrument} onPress={() => {}} />
        ))}
      </Example>
      <Example name="InstrumentTitle: in one line, small, in two lines">
        <InstrumentTitle instrumentId="609001.SH" simple />
        <InstrumentTitle instrumentId="609001.SH" simple size="small" />
        <InstrumentTitle instrumentId="88904.HK" />
      </Example>
      {(['chips', 'titles'] as const).map((look) => (
        <Example key={look} name={`TabCard: ${look}`}>
          <TabCard look={look} tabs={boards} activeKey={board} onChange={setBoard} onShowAll={() => {}}>
            <View style={{ height: 30 }} />
          </TabCard>
        </Example>
      ))}
      <Example name="TabCard with an element of its own">
        <TabCard
          tabs={boards.slice(0, 2)}
          activeKey={board}
          onChange={setBoard}
          headerExtra={<Button title="更多" type="text" size="small" onPress={() => {}} />}
        >
          <View style={{ height: 30 }} />
        </TabCard>
      </Example>
      <Example name="PagedCards with Sparkline: a day, a still day, no prices yet">
        <PagedCards
          items={[prices, [7, 7], [], prices.toReversed()]}
          columns={3}
          keyOf={(day) => day.join()}
          renderItem={(day) => <Sparkline points={toSparkline(day)} color={colors.stockRed} {...sparkline} />}
        />
        <PagedCards loading items={[]} columns={3} keyOf={String} renderItem={() => null} />
      </Example>
    </Examples>
  );
}
