/*
 * Wraps a page's content in a scroll view whose refresh control runs `onRefresh`. `useRefresh`
 * supplies both the action and its `pending` flag, and the indicator simply follows that flag.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useRefresh } from '@/components/hooks/useRefresh';
import { PageScroll, PageScrollView } from '@/components/PageScroll';
import { RefreshControl } from '@/platform/RefreshControl';

interface PullToRefreshProps {
  /** The loading indicator is shown until this has settled. */
  onRefresh: () => unknown;
  children?: ReactNode;
}

/** A scrolling page with pull-to-refresh; in a browser with a button. */
export function PullToRefresh({ onRefresh, children }: PullToRefreshProps) {
  // Made in the initializer, so that the same `PageScroll` serves the page through all its
  // renders.
  const [page] = useState(() => new PageScroll());
  const { run, pending } = useRefresh(onRefresh);
  return (
    <PageScrollView
      page={page}
      style={styles.block}
      contentContainerStyle={styles.content}
      alwaysBounceHorizontal={false}
      overScrollMode="never"
      showsHorizontalScrollIndicator={false}
      directionalLockEnabled
      refreshControl={<RefreshControl refreshing={pending} onRefresh={() => void run()} />}
    >
      {children}
    </PageScrollView>
  );
}

/**
 * `flexGrow` stretches short content to the full height of the view, while longer content can
 * still exceed it and scroll.
 */
const styles = StyleSheet.create({
  block: { flex: 1, overflow: 'hidden' },
  content: { flexGrow: 1, width: '100%' },
});
