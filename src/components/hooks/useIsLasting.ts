import { useEffect, useState } from 'react';

const A_MOMENT_MS = 300;

/** True once the condition has lasted for a while: by default for a moment, so that loading indicators don't flicker. */
export function useIsLasting(isSo: boolean, milliseconds = A_MOMENT_MS): boolean {
  const [isLasting, setLasting] = useState(false);
  useEffect(() => {
    if (!isSo) return undefined;
    const timer = setTimeout(() => setLasting(true), milliseconds);
    return () => {
      clearTimeout(timer);
      setLasting(false);
    };
  }, [isSo, milliseconds]);
  return isLasting;
}
