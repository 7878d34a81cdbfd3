import { useNavigation } from '@react-navigation/native';
import { type ComponentType, type FunctionComponent, type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomHeader } from '@/components/CustomHeader';
import { Loading } from '@/components/Loading';
import { returnTo } from '@/navigation/returnTo';
import { isTab, type PageToReturnTo } from '@/navigation/routes';
import { useRoute } from '@/navigation/useRoute';
import { useGlobalStore } from '@/stores/global';
import { isLoadingFailure } from './loadingFailure';

export interface LazyWidget extends FunctionComponent {
  /** Loads the code in advance, so that the first render needs no substitute. */
  preload: () => Promise<ComponentType>;
}

/** Rendered until the code is loaded. It gets `retry` after loading has failed. */
type Substitute = ComponentType<{ retry?: () => void }>;

/**
 * A component whose code is loaded at its first render. `React.lazy` isn't used because it shows the substitute for at
 * least 0.3 seconds, even if the code is already loaded.
 */
export function lazyWidget(load: () => Promise<ComponentType>, Substitute: Substitute): LazyWidget {
  let loaded: ComponentType | undefined;
  const preload = async () => {
    loaded ??= await load();
    return loaded;
  };
  function Widget(props: object) {
    const [Loaded, setLoaded] = useState(() => loaded);
    const [error, setError] = useState<unknown>();
    useEffect(() => {
      if (!Loaded && !error) preload().then((widget) => setLoaded(() => widget), setError);
    }, [Loaded, error]);
    if (Loaded) return <Loaded {...props} />;
    if (error && !isLoadingFailure(error)) throw error;
    return <Substitute retry={error ? () => setError(undefined) : undefined} />;
  }
  return Object.assign(Widget, { preload });
}

/**
 * A page whose code is loaded when it is first opened. Until then its header shows `title`, or the one in the page's
 * parameters.
 */
export const lazyScreen = (load: () => Promise<ComponentType>, title?: string) =>
  lazyWidget(load, ({ retry }) => <PageWithoutCode usualTitle={title} retry={retry} />);

/** A failure concerns this page only, so other open pages keep their state. */
function PageWithoutCode({ usualTitle, retry }: { usualTitle?: string; retry?: () => void }) {
  const navigation = useNavigation();
  const { name, params } = useRoute();
  const { title = usualTitle, fromPage } = params as { title?: ReactNode; fromPage?: PageToReturnTo };
  const list = isTab(name) ? fromPage : undefined; // the stock page is a tab without a button
  const { secondBackground: backgroundColor, textSecondary: color } = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isBack={isTab(name) ? list !== undefined : navigation.canGoBack()}
        onGoBack={list && (() => returnTo(navigation, list))}
        leftComponent={title}
      />
      <View style={styles.content}>
        {retry ? (
          <>
            <Text style={[styles.text, { color }]}>页面未能加载，请检查网络后重试</Text>
            <Button title="重试" onPress={retry} style={styles.button} />
          </>
        ) : (
          <Loading size="large" />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center' },
  button: { minWidth: 160 },
});
