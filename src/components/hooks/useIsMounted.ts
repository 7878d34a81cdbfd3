import { useEffect, useRef } from 'react';

/** For answers that come late: `current` says whether the widget still shows. */
export function useIsMounted() {
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return isMounted;
}
