import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { useLatest } from '@/utils/useLatest';
import { createReloads, type Load, type LoadStatus, type ReloadOptions, type Reloads } from './reloads';

interface Shown {
  /** What is shown: another one starts anew. */
  subject?: string;
  /** False while that part of the screen is hidden. */
  isShown?: boolean;
}

/** What is hidden, or has no question, isn't loaded and counts as fresh. */
export interface UpToDate extends LoadStatus {
  /** Loads for a press: with the loading state, and a toast on failure. */
  reload: () => Promise<boolean>;
}

/** Keeps something up to date while the page has the focus. */
export function useShownReloads(reloads: Reloads, { subject = '', isShown = true }: Shown): UpToDate {
  useFocusEffect(useCallback(() => (isShown ? reloads.show(subject) : undefined), [reloads, subject, isShown]));
  const status = useStore(
    reloads.store,
    useShallow(() => reloads.statusOf(subject)),
  );
  return { ...status, freshness: isShown ? status.freshness : 'loaded', reload: reloads.reload };
}

/** The same for what only this component loads. `load` is always that of the latest render. */
export function useReloads(load: Load, { subject, isShown, ...options }: ReloadOptions & Shown = {}): UpToDate {
  const latestLoad = useLatest(load);
  const [reloads] = useState(() => createReloads((request) => latestLoad()(request), options));
  return useShownReloads(reloads, { subject, isShown });
}
