import type { HelpItem } from '@/services/http/api/help';

/** Categories in the order in which they first appear, each with its questions in the server's order. */
export function groupByCategory(items: HelpItem[] | null): [category: string, items: HelpItem[]][] {
  const categories = new Map<string, HelpItem[]>();
  for (const item of Array.isArray(items) ? items : []) {
    categories.set(item.category, [...(categories.get(item.category) ?? []), item]);
  }
  return [...categories];
}
