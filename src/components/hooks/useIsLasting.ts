import { useEffect, useState } from 'react';

const A_MOMENT_MS = 300;

/** True once the condition has lasted for a moment, so that loading indicators don't flicker. */
export function useIsLasting(isSo: boolean): boolean {
  const [isLasting, setLasting] = useState(false);
  useEffect(() => {
    if (!isSo) return undefined;
    const timer = setTimeout(() => setLasting(true), A_MOMENT_MS);
    return () => {
      clearTimeout(timer);
      setLasting(false);
    };
  }, [isSo]);
  return isLasting;
}
