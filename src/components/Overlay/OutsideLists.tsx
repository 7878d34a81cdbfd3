import type { Context, ReactNode } from 'react';
import { ScrollView, VirtualizedList } from 'react-native';

type Surrounding = Context<unknown>;

// The contexts by which React Native's lists detect that they are nested. Browsers don't have the one of the scroll
// view.
const ListContext = VirtualizedList.contextType as Surrounding;
const PageContext = (ScrollView as unknown as { Context?: Surrounding }).Context ?? ListContext;

/**
 * Resets these contexts for a modal. Otherwise a list in a modal that was opened from a list row would count as nested,
 * and not scroll.
 */
export const OutsideLists = ({ children }: { children: ReactNode }) => (
  <ListContext.Provider value={null}>
    <PageContext.Provider value={null}>{children}</PageContext.Provider>
  </ListContext.Provider>
);
