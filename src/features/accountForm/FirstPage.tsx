import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { FormSheet } from '@/components/FormPage';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { useGlobalStore } from '@/stores/global';
import type { PageRecord } from './fieldValues';
import type { LatestRecord } from './pageContent';

interface FirstPageProps {
  /** The title while the page is loading. */
  title: string;
  /** Resolves to undefined when loading fails. */
  load: () => Promise<PageRecord | undefined>;
  latest: LatestRecord;
  children: ReactNode;
}

/** Loads the first page of a form before it renders the form, so that the last page of an earlier run never appears. */
export function FirstPage({ title, load, latest, children }: FirstPageProps) {
  const backgroundColor = useGlobalStore((store) => store.colors.secondBackground);
  const [state, setState] = useState<'loading' | 'failed' | 'there'>('loading');

  const start = useEffectEvent(async (isOpen: () => boolean) => {
    const page = await load();
    if (!isOpen()) return;
    if (page) latest.set(page);
    setState(page ? 'there' : 'failed');
  });
  const isLoading = state === 'loading';
  useEffect(() => {
    let isOpen = true;
    if (isLoading) void start(() => isOpen);
    return () => {
      isOpen = false;
    };
  }, [isLoading]);

  if (state === 'there') return children;
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent={title} />
      <FormSheet>
        {state === 'failed' ? <LoadFailed onRetry={() => setState('loading')} /> : <SkeletonLoader loading />}
      </FormSheet>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
