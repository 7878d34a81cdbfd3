import { useEffect, useEffectEvent, useRef } from 'react';
import { ActivityIndicator, FlatList, type FlatListProps, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { Empty } from '@/components/Empty';
import { useGlobalStore } from '@/stores/global';
import type { PagedState } from './usePagedList';

/** The next page is asked for when less than this share of the visible height is left below. */
const NEAR_END = 0.3;

interface PagedListProps<Row>
  extends Pick<
    FlatListProps<Row>,
    'renderItem' | 'keyExtractor' | 'ItemSeparatorComponent' | 'refreshControl' | 'contentContainerStyle' | 'style'
  > {
  /** What `usePagedList` gave. */
  list: {
    rows: Row[];
    state: PagedState;
    hasMore: boolean;
    reload: () => Promise<unknown>;
    loadMore: () => Promise<void>;
  };
  emptyText: string;
}

/** Draws a paged list and asks for the next page near its end, or while the rows don't fill the screen. */
export function PagedList<Row>({ list, emptyText, contentContainerStyle, ...rest }: PagedListProps<Row>) {
  const { rows, state, hasMore, reload, loadMore } = list;
  const moved = useNearEnd(list);
  return (
    <FlatList
      {...rest}
      data={rows}
      contentContainerStyle={[rows.length === 0 && styles.stretched, contentContainerStyle]}
      onLayout={({ nativeEvent }) => moved({ height: nativeEvent.layout.height })}
      onScroll={({ nativeEvent }) => moved({ offset: nativeEvent.contentOffset.y })}
      onContentSizeChange={(_, contentHeight) => moved({ contentHeight, rowCount: rows.length })}
      ListEmptyComponent={<NoRows state={state} text={emptyText} onRetry={reload} />}
      ListFooterComponent={hasMore ? <Footer state={state} onRetry={loadMore} /> : null}
    />
  );
}

/**
 * Goes on whenever the end is near and nothing is under way. A list tells its end only once: while another answer was on
 * its way, or on a slow phone, that would be lost, and the list would wait for ever.
 */
function useNearEnd({ rows, state, loadMore }: PagedListProps<unknown>['list']) {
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

interface NoRowsProps {
  state: PagedState;
  text: string;
  onRetry: () => Promise<unknown>;
}

function NoRows({ state, text, onRetry }: NoRowsProps) {
  const colors = useGlobalStore((store) => store.colors);
  if (state === 'loading') return <ActivityIndicator color={colors.primary} style={styles.waiting} />;
  if (state !== 'failed') return <Empty description={text} />;
  return (
    <View style={styles.failed}>
      <View>
        <Empty description="加载失败" />
      </View>
      <Button title="重新加载" type="secondary" size="small" onPress={onRetry} />
    </View>
  );
}

function Footer({ state, onRetry }: { state: PagedState; onRetry: () => Promise<unknown> }) {
  const colors = useGlobalStore((store) => store.colors);
  if (state === 'failed') return <Button title="加载失败，点击重试" type="text" size="small" onPress={onRetry} />;
  return (
    <View style={styles.footer}>
      <ActivityIndicator size="small" color={colors.textTertiary} />
      <Text style={{ color: colors.textTertiary }}>加载中...</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  stretched: { flexGrow: 1 },
  waiting: { flex: 1 },
  failed: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, height: 48 },
});
