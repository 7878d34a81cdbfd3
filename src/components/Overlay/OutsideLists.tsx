import type { Context, ReactNode } from 'react';
import { ScrollView, VirtualizedList } from 'react-native';

type Surrounding = Context<unknown>;

// How a list knows that it lies in another one, or in a scrolling page; a browser has no context for the latter.
const ListContext = VirtualizedList.contextType as Surrounding;
const PageContext = (ScrollView as unknown as { Context?: Surrounding }).Context ?? ListContext;

/** For a window: a list in it would else take itself for a part of the list whose row opened it, and not scroll. */
export const OutsideLists = ({ children }: { children: ReactNode }) => (
  <ListContext.Provider value={null}>
    <PageContext.Provider value={null}>{children}</PageContext.Provider>
  </ListContext.Provider>
);
