import { type ComponentType, type FunctionComponent, type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface LazyWidget extends FunctionComponent {
  /** Loads the code ahead of the first drawing, which then shows the widget at once. */
  preload: () => Promise<ComponentType>;
}

/**
 * A widget whose code loads when it is first drawn. React's own `lazy` would hold it back until the place holder has been
 * there for 0.3 seconds, even where the code is at hand.
 */
export function lazyWidget(load: () => Promise<ComponentType>, placeHolder: ReactNode = null): LazyWidget {
  let loaded: ComponentType | undefined;
  const preload = async () => {
    loaded ??= await load();
    return loaded;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each widget, outside all drawing
  function Widget(props: object) {
    const [Loaded, setLoaded] = useState(() => loaded);
    const [error, setError] = useState<unknown>();
    useEffect(() => {
      if (!Loaded) preload().then((widget) => setLoaded(() => widget), setError);
    }, [Loaded]);
    if (error) throw error;
    return Loaded ? <Loaded {...props} /> : placeHolder;
  }
  return Object.assign(Widget, { preload });
}

/** A page whose code loads when it is first opened. */
export const lazyScreen = (load: () => Promise<ComponentType>) => lazyWidget(load, <EmptyPage />);

function EmptyPage() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return <View style={{ flex: 1, backgroundColor }} />;
}
