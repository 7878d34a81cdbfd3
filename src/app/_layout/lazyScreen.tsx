import { useNavigation } from '@react-navigation/native';
import { type ComponentType, type FunctionComponent, type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useGlobalStore } from '@/stores/global';
import { isLoadingFailure } from './loadingFailure';

interface LazyWidget extends FunctionComponent {
  /** Loads the code in advance, so that the first render needs no placeholder. */
  preload: () => Promise<ComponentType>;
}

interface Substitutes {
  /** Rendered while the code is loading. */
  placeholder?: ReactNode;
  /** Rendered after loading has failed; `retry` tries again. */
  Failure: ComponentType<{ retry: () => void }>;
}

/**
 * A component whose code is loaded at its first render. `React.lazy` isn't used because it shows the placeholder for at
 * least 0.3 seconds, even if the code is already loaded.
 */
export function lazyWidget(load: () => Promise<ComponentType>, { placeholder, Failure }: Substitutes): LazyWidget {
  let loaded: ComponentType | undefined;
  const preload = async () => {
    loaded ??= await load();
    return loaded;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once per component, outside of rendering
  function Widget(props: object) {
    const [Loaded, setLoaded] = useState(() => loaded);
    const [error, setError] = useState<unknown>();
    useEffect(() => {
      if (!Loaded && !error) preload().then((widget) => setLoaded(() => widget), setError);
    }, [Loaded, error]);
    if (Loaded) return <Loaded {...props} />;
    if (!error) return placeholder;
    if (isLoadingFailure(error)) return <Failure retry={() => setError(undefined)} />;
    throw error;
  }
  return Object.assign(Widget, { preload });
}

/** A page whose code is loaded when it is first opened. */
export const lazyScreen = (load: () => Promise<ComponentType>) =>
  lazyWidget(load, { placeholder: <EmptyPage />, Failure: FailedPage });

function EmptyPage({ children }: { children?: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return <View style={[styles.page, { backgroundColor }]}>{children}</View>;
}

/** Rendered instead of the failed page only, so that other open pages keep their state. */
function FailedPage({ retry }: { retry: () => void }) {
  const navigation = useNavigation();
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return (
    <EmptyPage>
      <Text style={[styles.text, { color }]}>页面未能加载，请检查网络后重试</Text>
      <Button title="重试" onPress={retry} style={styles.button} />
      {navigation.canGoBack() && <Button title="返回" type="text" onPress={() => navigation.goBack()} />}
    </EmptyPage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center' },
  button: { minWidth: 160 },
});
