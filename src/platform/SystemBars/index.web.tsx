import { useEffect } from 'react';
import type { SystemBarsProps } from '.';

/** A browser's bars are its own affair. */
export function SystemBars({ windowColor }: SystemBarsProps) {
  useEffect(() => {
    document.body.style.backgroundColor = windowColor;
  }, [windowColor]);
  return null;
}
