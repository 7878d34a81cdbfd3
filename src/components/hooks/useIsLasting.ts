import { useEffect, useState } from 'react';

const A_MOMENT_MS = 300;

/** Whether something has been so for a moment: a sign of loading that goes at once would only flicker. */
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
