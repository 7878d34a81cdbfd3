/*
 * Adapts an option list, which arrives in one piece, to the interface of PagedList. Callers may
 * filter or group the rows into cards first; loading and failure are still judged by the original
 * rows.
 */
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { useRefresh } from '@/components/hooks/useRefresh';
import { PagedList } from '@/components/PagedList';
import { RefreshControl } from '@/platform/RefreshControl';
import type { OptionList } from '@/stores/account/hooks';
import type { Id } from '@/utils/id';

interface CardListProps<Row> {
  /** The list with the data; all of it is loaded at once. */
  list: OptionList<unknown>;
  /**
   * What is shown, possibly fewer than the list's rows.
   */
  cards: readonly Row[];
  idOf: (card: Row) => Id;
  emptyText: string;
  renderCard: (card: Row) => ReactElement;
}

/** A page of cards with pull-to-refresh. */
export function CardList<Row>({
  list: { rows, hasFailed, reload },
  cards,
  idOf,
  emptyText,
  renderCard,
}: CardListProps<Row>) {
  // Rows count before failure: an empty array is truthy and gives 'idle' with the empty text, and
  // rows that outlive a failed reload stay visible. Only undefined rows give 'failed' or
  // 'loading'.
  const { run, pending } = useRefresh(reload);
  return (
    <PagedList
      list={{
        rows: cards,
        state: rows ? 'idle' : hasFailed ? 'failed' : 'loading',
        hasMore: false,
        idOf,
        loadMore: reload,
        retry: reload,
      }}
      emptyText={emptyText}
      renderItem={({ item }) => renderCard(item)}
      refreshControl={<RefreshControl refreshing={pending} onRefresh={() => void run()} />}
      style={styles.list}
      contentContainerStyle={styles.content}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 }, content: { gap: 10, padding: 12, paddingBottom: 32 } });
