/*
 * Shows a skeleton while the first page of a form loads, then opens the form and gives way to the
 * children, or offers a retry after a failure. The retry only sets the state back to loading; the
 * effect follows that state and loads again.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { FormSheet } from '@/components/FormPage';
import { LoadFailed } from '@/components/LoadFailed';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { useGlobalStore } from '@/stores/global';
import { type FormStart, openForm } from './form';

interface FirstPageProps {
  /** The title while the page is loading. */
  title: string;
  /** Resolves to undefined when loading fails. */
  load: () => Promise<FormStart | undefined>;
  children: ReactNode;
}

/** Loads the first page of a form, and opens the form with it. */
export function FirstPage({ title, load, children }: FirstPageProps) {
  const backgroundColor = useGlobalStore((store) => store.colors.secondBackground);
  const [state, setState] = useState<'loading' | 'failed' | 'there'>('loading');

  // An effect event, so that a new `load` function on a later render is used without starting
  // another load.
  const start = useEffectEvent(async (isOpen: () => boolean) => {
    const form = await load();
    // Asked after the wait: a page left meanwhile must not open its form over whatever is open by
    // then.
    if (!isOpen()) return;
    if (form) openForm(form);
    setState(form ? 'there' : 'failed');
  });
  const isLoading = state === 'loading';
  useEffect(() => {
    let isOpen = true;
    if (isLoading) void start(() => isOpen);
    return () => {
      isOpen = false;
    };
  }, [isLoading]);

  // Set only after `openForm` has run, so the children find the form open on their first render.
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
