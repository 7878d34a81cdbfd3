import { useEffect, useState } from 'react';
import { SEARCH_HISTORY_STORAGE_KEY } from '@/config/storageKeys';
import { readJson, update } from '@/platform/storage';
import type { Instrument } from '@/utils/instrument';

/** The stored fields of an instrument; not prices or lot sizes, which change. */
const KEPT_FIELDS = [
  'currency',
  'instrumentId',
  'instrumentName',
  'securityExchange',
  'instrumentType',
  'exchange',
] as const satisfies (keyof Instrument)[];
export type FoundInstrument = Pick<Instrument, (typeof KEPT_FIELDS)[number]>;

type Change = (list: FoundInstrument[]) => FoundInstrument[];

/** Moves the instrument to the front, without duplicates. */
export const addFound =
  (instrument: Instrument): Change =>
  (list) => {
    const known = list.find(({ instrumentId }) => instrumentId === instrument.instrumentId);
    const found = Object.fromEntries(KEPT_FIELDS.map((field) => [field, instrument[field]])) as FoundInstrument;
    return [known ?? found, ...list.filter((one) => one !== known)];
  };

/** The instruments found in earlier searches, newest first. They are kept after a logout. */
export function useSearchHistory() {
  const [list, setList] = useState<FoundInstrument[]>([]);
  useEffect(() => {
    void readJson<FoundInstrument[]>(SEARCH_HISTORY_STORAGE_KEY, []).then((kept) => {
      setList(kept.filter(({ instrumentId }) => instrumentId)); // results without an id could once be chosen
    });
  }, []);
  const change = (next: Change) => {
    setList(next);
    update(SEARCH_HISTORY_STORAGE_KEY, [], next).catch((error) => console.warn('The search was not kept:', error));
  };
  return { list, change };
}
