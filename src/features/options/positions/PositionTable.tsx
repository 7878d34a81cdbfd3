import { useState } from 'react';
import { NothingListed } from '@/components/NothingListed';
import { WideTable } from '@/components/WideTable';
import type { OptionQuery } from '@/stores/account';
import { useOptionList } from '@/stores/account/hooks';
import { idText } from '@/utils/id';
import type { SortChoice } from '@/utils/rowSorting';
import { sortPositions } from '../rules/positions';
import { useOptionPositionColumns } from './useOptionPositionColumns';
import { usePositionActions } from './usePositionActions';

interface PositionTableProps {
  query: OptionQuery<'positions'>;
  emptyText: string;
  /** The title of the page with a position's details. */
  detailTitle: string;
  isShown?: boolean;
  /** The number of rows at first, and added with each press. */
  pageSize?: number;
}

/** Option positions on a page that scrolls as a whole. */
export function PositionTable({ query, emptyText, detailTitle, isShown, pageSize }: PositionTableProps) {
  const { rows, hasFailed, reload } = useOptionList('positions', query, { isShown });
  const [sort, setSort] = useState<SortChoice | null>(null);
  const columns = useOptionPositionColumns({ choice: sort, onChange: setSort });
  const actionButtons = usePositionActions(detailTitle);
  if (!rows?.length) {
    return <NothingListed isReady={rows !== undefined} isLoading={!hasFailed} text={emptyText} onRetry={reload} />;
  }
  return (
    <WideTable
      columns={columns}
      rows={sortPositions(rows, sort)}
      idOf={({ id }) => idText(id)}
      actionButtons={actionButtons}
      pageSize={pageSize}
    />
  );
}
