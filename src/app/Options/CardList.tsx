import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { PagedList } from '@/components/PagedList';
import type { useOptionList } from '@/features/options/useOptionList';
import { RefreshControl } from '@/platform/RefreshControl';

interface CardListProps<Row> {
  /** The list with the data; all of it is loaded at once. */
  list: Pick<ReturnType<typeof useOptionList>, 'rows' | 'hasFailed' | 'load'>;
  cards: readonly Row[];
  idOf: (card: Row) => string;
  emptyText: string;
  renderCard: (card: Row) => ReactElement;
}

/** A page of cards with pull-to-refresh. */
export function CardList<Row>({ list, cards, idOf, emptyText, renderCard }: CardListProps<Row>) {
  const { run, pending } = usePendingAction(list.load);
  const load = () => list.load().then(() => true);
  const state = list.rows ? 'idle' : list.hasFailed ? 'failed' : 'loading';
  return (
    <PagedList
      list={{ rows: cards, state, hasMore: false, idOf, loadMore: load, retry: load }}
      emptyText={emptyText}
      renderItem={({ item }) => renderCard(item)}
      refreshControl={<RefreshControl refreshing={pending} onRefresh={() => void run()} />}
      style={styles.list}
      contentContainerStyle={styles.content}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 }, content: { gap: 10, padding: 12, paddingBottom: 32 } });
