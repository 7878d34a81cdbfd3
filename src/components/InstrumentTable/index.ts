/**
 * Re-exports the widgets for lists of instruments, for screens only. Modules that these depend on must import the single
 * files, or they would create import cycles.
 */
export { CustomTable as InstrumentTable } from '@/components/CustomTable';
export { HeaderTitle } from '@/components/HeaderTitle';
export { InstrumentLabel, renderItem } from '@/components/InstrumentLabel';
export { SortArrowTitle } from '@/components/SortTitle/SortArrowTitle';
export { InstrumentHeader } from './InstrumentHeader';
export { InstrumentRow } from './InstrumentRow';
export { InstrumentTitle } from './InstrumentTitle';
