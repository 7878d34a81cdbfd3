import { useEffect, useEffectEvent, useState } from 'react';

/** Loads data into the account store when the page opens. `reload` does it again. */
export function useLoadOnOpening(load: () => Promise<unknown>) {
  const [isLoading, setLoading] = useState(true);
  const reload = async () => {
    setLoading(true);
    await load();
    setLoading(false);
  };
  const start = useEffectEvent(reload);
  useEffect(() => void start(), []);
  return { isLoading, reload };
}
