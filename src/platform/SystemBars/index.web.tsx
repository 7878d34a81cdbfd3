import { useEffect } from 'react';
import type { SystemBarsProps } from '.';

/** A page can't colour a browser's bars, only its own background. */
export function SystemBars({ windowColor }: SystemBarsProps) {
  useEffect(() => {
    document.body.style.backgroundColor = windowColor;
  }, [windowColor]);
  return null;
}
