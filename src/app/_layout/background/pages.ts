import { TAB_NAMES } from '@/navigation/routes';
import type { Remover } from '@/utils/types';
import { firstPages } from '../firstPages';
import { screens } from '../screens';

/** Meanwhile the first page loads its own data. */
const PAUSE_MS = 1000;

/**
 * Loads the code of the tabs and of the search, so that they open at once. What fails here is loaded again when its page
 * is opened.
 */
export function loadPagesInAdvance(): Remover {
  const timer = setTimeout(async () => {
    const pages = [firstPages.Main, ...TAB_NAMES.map((name) => screens[name]), screens.SearchContent];
    for (const page of pages) await page.preload().catch(() => {});
  }, PAUSE_MS);
  return () => clearTimeout(timer);
}
