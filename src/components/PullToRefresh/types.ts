import type { ReactNode } from 'react';

export interface PullToRefreshProps {
  /** The sign of refreshing shows until this has finished, well or badly. */
  onRefresh: () => unknown;
  children?: ReactNode;
}
