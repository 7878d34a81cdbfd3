/*
 * Shows the life of a position as a card of events: its opening, then its closings. The opening is
 * drawn at once from the position's own record, while the closings are asked from the server by
 * `askClosings` through `useAnswer` and are asked again when news about positions arrives. An
 * answer of null means failure and an empty list means that nothing was closed; the card relies on
 * that difference.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { FittedText } from '@/components/FittedText';
import { GroupTitle } from '@/components/GroupTitle';
import { useAnswer } from '@/components/hooks/useAnswer';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { LoadFailed } from '@/components/LoadFailed';
import { globalFont } from '@/components/styles';
import { type OptionTrade, type UnwindEvent, unwindTradeEventApi } from '@/services/http/api/options';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { OPTION_UPDATES } from '@/stores/account/optionLists';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { formatThousandSeparator, listIn } from '@/utils/number';
import { dateText } from '../rules/dates';
import { wanText } from '../rules/enquiries';
import { inWan, underlyingOf } from '../rules/positions';
import { percentText } from './profit';

/**
 * The account is part of the question although the endpoint takes it as a call option, so that one
 * value says whose closings are wanted.
 */
type Closed = Parameters<typeof unwindTradeEventApi>[0] & { account: Id };
async function askClosings({ account, ...position }: Closed, options?: CallOptions): Promise<ApiResult<UnwindEvent[]>> {
  // Splits the question again: the position's ids form the request, and the account joins the
  // options, where it overrides any account given by the caller.
  const { data, ...result } = await unwindTradeEventApi(position, { ...options, account });
  // Separates "none" from "failed". `{ data: null }` becomes an empty list, which is truthy and
  // stays; `{ error: ... }` makes the expression false and so ends as null. The other parts of the
  // result are passed on unchanged.
  return { ...result, data: (data && !data.error && listIn(data.data ?? [])) || null };
}

/** How the position was opened, and closed in one or more parts. */
export function PositionEvents({ position, account }: { position: OptionTrade; account: Id }) {
  const colors = useGlobalStore((state) => state.colors);
  const { tradeId, counterpartyId = '', initialDate, initialNotional, initialPremium } = position;
  // The endpoint takes lists of ids, so a single position is sent as lists of one.
  const question = { account, tradeIds: [tradeId], counterpartyIds: [counterpartyId] };
  // `events` keeps the last good list when a later request is refused, so a failed refresh doesn't
  // empty the card.
  const { data: events, isLoading, reload } = useAnswer(askClosings, question, OPTION_UPDATES.positions);
  // The failure line and the spinner both require that there are no events. During a refresh the
  // old closings therefore stay without a spinner, and an empty list shows the opening alone.
  // Closings have no id in use here, so their index serves as the key.
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <View style={styles.title}>
        <GroupTitle title="生命周期事件" />
      </View>
      <Event
        name="开仓"
        date={initialDate}
        figures={[
          ['期权费率', percentText(underlyingOf(position).initialPremiumRate || null)],
          ['执行规模', wanText(inWan(initialNotional))],
          ['现金流', yuanText(initialPremium)],
        ]}
      />
      {events?.map(({ unwindDate, underlyingAssetPrice, unwindNotional, unwindSettlementAmount }, index) => (
        <Event
          key={index}
          name="平仓"
          date={unwindDate}
          figures={[
            ['平仓价格', yuanText(underlyingAssetPrice)],
            ['执行规模', wanText(inWan(unwindNotional))],
            ['现金流', yuanText(unwindSettlementAmount)],
          ]}
        />
      ))}
      {!events && !isLoading && <LoadFailed text="平仓记录加载失败" size={0} onRetry={reload} />}
      {!events && isLoading && (
        <View style={styles.loading}>
          <ActivityIndicator size="small" color={colors.primary} />
          <Text style={{ color: colors.textTertiary }}>加载平仓记录中...</Text>
        </View>
      )}
    </View>
  );
}

const yuanText = (amount: number | undefined) => `${formatThousandSeparator(amount)}元`;

/**
 * The label of a figure is also its React key, so labels must differ within one event.
 */
interface EventProps {
  name: string;
  date?: string;
  figures: [label: string, value: string][];
}

/**
 * Draws openings and closings alike, which keeps their figures aligned in columns of equal width
 * from one event to the next.
 */
function Event({ name, date, figures }: EventProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.event, { borderTopColor: colors.border }]}>
      <View style={styles.line}>
        <Text style={{ color: colors.text }}>{name}</Text>
        <Text style={[globalFont.numberRegular, { color: quietColor }]}>{dateText(date)}</Text>
      </View>
      <View style={styles.figures}>
        {figures.map(([label, value]) => (
          <View key={label} style={styles.figure}>
            <FittedText style={[styles.number, { color: colors.text }]}>{value}</FittedText>
            <Text style={[styles.label, { color: quietColor }]}>{label}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The hairline belongs to the top of an event, so it also divides the first one from the card's
 * title and leaves no line at the bottom.
 */
const styles = StyleSheet.create({
  card: { padding: 16, borderRadius: 8 },
  title: { paddingBottom: 12 },
  event: { gap: 10, paddingVertical: 12, borderTopWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  figures: { flexDirection: 'row', gap: 8 },
  figure: { flex: 1, gap: 2 },
  number: { ...globalFont.numberMedium, fontSize: 16, lineHeight: 20 },
  label: { fontSize: 12 },
  loading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, paddingVertical: 12 },
});
