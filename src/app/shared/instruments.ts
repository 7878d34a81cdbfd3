/** Widgets for lists of instruments from one place, like `config.ts`. */
export { CustomTable as InstrumentTable } from '@/components/CustomTable';
export { HeaderTitle } from '@/components/HeaderTitle';
export { InstrumentLabel, renderItem } from '@/components/InstrumentLabel';
export { InstrumentHeader } from '@/components/InstrumentTable/InstrumentHeader';
export { InstrumentRow } from '@/components/InstrumentTable/InstrumentRow';
export { InstrumentTitle } from '@/components/InstrumentTitle';
export { SortArrowTitle } from '@/components/SortTitle/SortArrowTitle';
