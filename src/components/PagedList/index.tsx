import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { FlatList, type FlatListProps, StyleSheet, Text, type ViewToken } from 'react-native';
import { Button } from '@/components/Button';
import { Empty } from '@/components/Empty';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useQuoteSocket } from '@/components/hooks/useQuoteSocket';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { LoadingLine } from '@/components/Loading/LoadingLine';
import { LoadingOverRows, outdatedRows } from '@/components/Loading/OverRows';
import { idText } from '@/utils/id';
import { rowKeys } from './rowKeys';
import type { PagedRows } from './usePagedList';

/** Loads the next page when less than this share of the visible height is left below. */
const NEAR_END = 0.3;

/** A list with any type of row. */
type AnyList = Omit<PagedRows<unknown>, 'idOf'>;

interface PagedListProps<Row>
  extends Pick<
    FlatListProps<Row>,
    | 'renderItem'
    | 'ItemSeparatorComponent'
    | 'ListHeaderComponent'
    | 'refreshControl'
    | 'contentContainerStyle'
    | 'style'
    | 'getItemLayout'
    | 'numColumns'
    | 'keyboardShouldPersistTaps'
    | 'keyboardDismissMode'
  > {
  /** The result of `usePagedList`. */
  list: PagedRows<Row>;
  emptyText: string;
  /** Below the rows while there are more. */
  moreText?: string;
  /** Below the last row, such as "没有更多记录了~". */
  endText?: string;
  /** Called with the ids of all rows, for a list of instruments. */
  onDataInstrumentIdsChange?: (instrumentIds: string[]) => void;
  /** Called with the ids of the visible rows. This and `webSocketUrl` can't change after the first render. */
  onVisibleInstrumentIdsChange?: (instrumentIds: string[]) => void;
  /** The path of the older quote socket, for instruments that nothing else keeps live. */
  webSocketUrl?: string;
}

/** Renders a paged list. Loads the next page near the end, or while the rows don't fill the screen. */
export function PagedList<Row>({
  list,
  emptyText,
  moreText,
  endText,
  onDataInstrumentIdsChange,
  onVisibleInstrumentIdsChange,
  webSocketUrl,
  contentContainerStyle,
  ...rest
}: PagedListProps<Row>) {
  const { rows, idOf, isOutdated = false } = list;
  const keys = rowKeys(rows, idOf);
  const moved = useNearEnd(list);
  const isWaiting = useIsLasting(isOutdated);
  const [visibleIds, setVisibleIds] = useState<string[]>([]);
  const [onViewableItemsChanged] = useState(() => {
    if (!onVisibleInstrumentIdsChange && !webSocketUrl) return undefined; // following the rows costs time
    return ({ viewableItems }: { viewableItems: ViewToken<Row>[] }) => {
      const instrumentIds = viewableItems.flatMap(({ item }) => idText(idOf(item)) || []);
      onVisibleInstrumentIdsChange?.(instrumentIds);
      if (webSocketUrl) setVisibleIds(instrumentIds);
    };
  });
  useQuoteSocket(webSocketUrl, visibleIds);
  useDataIds(list, onDataInstrumentIdsChange);
  return (
    <>
      <FlatList
        {...rest}
        onViewableItemsChanged={onViewableItemsChanged}
        style={[rest.style, isWaiting && outdatedRows]}
        data={rows}
        keyExtractor={(_, index) => keys[index] ?? ''}
        contentContainerStyle={[rows.length === 0 && styles.stretched, contentContainerStyle]}
        onLayout={({ nativeEvent }) => moved({ height: nativeEvent.layout.height })}
        onScroll={({ nativeEvent }) => moved({ offset: nativeEvent.contentOffset.y })}
        onContentSizeChange={(_, contentHeight) => moved({ contentHeight, rowCount: rows.length })}
        ListEmptyComponent={<NoRows list={list} text={emptyText} />}
        ListFooterComponent={rows.length > 0 ? <Footer list={list} moreText={moreText} endText={endText} /> : null}
      />
      {isWaiting && <LoadingOverRows />}
    </>
  );
}

function useDataIds<Row>({ rows, idOf }: PagedRows<Row>, onChange: ((ids: string[]) => void) | undefined) {
  const ids = onChange && JSON.stringify(rows.flatMap((row) => idText(idOf(row)) || []));
  const tell = useEffectEvent((text: string) => onChange?.(JSON.parse(text)));
  useEffect(() => {
    if (ids) tell(ids);
  }, [ids]);
}

/**
 * Loads the next page whenever the end is near and no request is running. `onEndReached` fires only once: if that is
 * during a request, or before the rows are measured on a slow phone, the list would never continue.
 */
function useNearEnd({ rows, state, hasMore, loadMore }: AnyList) {
  const place = useRef({ offset: 0, height: 0, contentHeight: 0, rowCount: 0 });
  const goOn = () => {
    const { offset, height, contentHeight, rowCount } = place.current;
    const isMeasured = rowCount === rows.length;
    const isNear = isMeasured && contentHeight - offset - height <= NEAR_END * height;
    if (hasMore && state === 'idle' && isNear) void loadMore();
  };
  const look = useEffectEvent(goOn);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reload may have aborted the request, without another state
  useEffect(() => look(), [state, rows]);
  return (change: Partial<typeof place.current>) => {
    Object.assign(place.current, change);
    goOn();
  };
}

function NoRows({ list, text }: { list: AnyList; text: string }) {
  if (list.state === 'failed') return <LoadFailed onRetry={list.retry} />;
  // Not the end yet: all rows so far may have been filtered out.
  if (list.state !== 'idle' || list.hasMore) return <Loading style={styles.waiting} />;
  return <Empty description={text} />;
}

interface FooterProps extends Pick<PagedListProps<unknown>, 'moreText' | 'endText'> {
  list: AnyList;
}

function Footer({ list: { state, hasMore, retry }, moreText, endText }: FooterProps) {
  const color = useQuietColor();
  if (state === 'failed') return <Button title="加载失败，点击重试" type="text" size="small" onPress={retry} />;
  if (hasMore || (endText && state === 'loading')) return <LoadingLine text={moreText} />;
  return endText ? <Text style={[styles.end, { color }]}>{endText}</Text> : null;
}

const styles = StyleSheet.create({
  stretched: { flexGrow: 1 },
  waiting: { flex: 1 },
  end: { paddingVertical: 14, fontSize: 12, lineHeight: 20, textAlign: 'center' },
});
