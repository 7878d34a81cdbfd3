import { useEffect, useEffectEvent, useRef } from 'react';
import { FlatList, type FlatListProps, StyleSheet, Text } from 'react-native';
import { Button } from '@/components/Button';
import { Empty } from '@/components/Empty';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { LoadFailed } from '@/components/LoadFailed';
import { Loading } from '@/components/Loading';
import { LoadingLine } from '@/components/Loading/LoadingLine';
import { LoadingOverRows, outdatedRows } from '@/components/Loading/OverRows';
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
    | 'onViewableItemsChanged'
    | 'getItemLayout'
    | 'keyboardShouldPersistTaps'
    | 'keyboardDismissMode'
  > {
  /** The result of `usePagedList`. */
  list: PagedRows<Row>;
  emptyText: string;
  /** Below the last row, such as "没有更多记录了~". */
  endText?: string;
}

/** Renders a paged list. Loads the next page near the end, or while the rows don't fill the screen. */
export function PagedList<Row>({ list, emptyText, endText, contentContainerStyle, ...rest }: PagedListProps<Row>) {
  const { rows, idOf, isOutdated = false } = list;
  const moved = useNearEnd(list);
  const isWaiting = useIsLasting(isOutdated);
  return (
    <>
      <FlatList
        {...rest}
        style={[rest.style, isWaiting && outdatedRows]}
        data={rows}
        keyExtractor={(row, index) => idOf(row) ?? `row ${index}`}
        contentContainerStyle={[rows.length === 0 && styles.stretched, contentContainerStyle]}
        onLayout={({ nativeEvent }) => moved({ height: nativeEvent.layout.height })}
        onScroll={({ nativeEvent }) => moved({ offset: nativeEvent.contentOffset.y })}
        onContentSizeChange={(_, contentHeight) => moved({ contentHeight, rowCount: rows.length })}
        ListEmptyComponent={<NoRows list={list} text={emptyText} />}
        ListFooterComponent={rows.length > 0 ? <Footer list={list} endText={endText} /> : null}
      />
      {isWaiting && <LoadingOverRows />}
    </>
  );
}

/**
 * Loads the next page whenever the end is near and no request is running. `onEndReached` fires only once: if that is
 * during a request, or before the rows are measured on a slow phone, the list would never continue.
 */
function useNearEnd({ rows, state, loadMore }: AnyList) {
  const place = useRef({ offset: 0, height: 0, contentHeight: 0, rowCount: 0 });
  const goOn = () => {
    const { offset, height, contentHeight, rowCount } = place.current;
    const isMeasured = rowCount === rows.length;
    if (state === 'idle' && isMeasured && contentHeight - offset - height <= NEAR_END * height) void loadMore();
  };
  const onIdle = useEffectEvent(goOn);
  useEffect(() => {
    if (state === 'idle') onIdle();
  }, [state]);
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

function Footer({ list: { state, hasMore, retry }, endText }: { list: AnyList; endText?: string }) {
  const color = useQuietColor();
  if (state === 'failed') return <Button title="加载失败，点击重试" type="text" size="small" onPress={retry} />;
  if (hasMore || (endText && state === 'loading')) return <LoadingLine />;
  return endText ? <Text style={[styles.end, { color }]}>{endText}</Text> : null;
}

const styles = StyleSheet.create({
  stretched: { flexGrow: 1 },
  waiting: { flex: 1 },
  end: { paddingVertical: 14, fontSize: 12, lineHeight: 20, textAlign: 'center' },
});
