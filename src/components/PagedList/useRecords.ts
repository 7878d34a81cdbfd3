import type { ReloadOptions } from '@/stores/realtime/reloads';
import { useReloads } from '@/stores/realtime/useReloads';
import { type PagedListOptions, usePagedList } from './usePagedList';

/** A paged list of the customer's money or orders, kept up to date while the page has the focus. */
export function useRecords<Query extends object, Answer, Row>({
  topics,
  pollMs,
  ...options
}: PagedListOptions<Query, Answer, Row> & ReloadOptions) {
  const list = usePagedList({ ...options, startsItself: false });
  useReloads(list.reload, { subject: list.key, isShown: options.query !== null, topics, pollMs });
  return list;
}
