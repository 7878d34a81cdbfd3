import { type ReactElement, Suspense } from 'react';
import { View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

/** Stands around every page: the code of a page loads when it is first opened, and this holds its place meanwhile. */
export const screenLayout = ({ children }: { children: ReactElement }) => (
  <Suspense fallback={<EmptyPage />}>{children}</Suspense>
);

function EmptyPage() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return <View style={{ flex: 1, backgroundColor }} />;
}
