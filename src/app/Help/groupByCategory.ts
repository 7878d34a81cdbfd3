import type { HelpItem } from '@/services/http/api/help';

/** Groups the questions by category; keeps the server's order of both. */
export function groupByCategory(items: HelpItem[] | null): [category: string, items: HelpItem[]][] {
  const categories = new Map<string, HelpItem[]>();
  for (const item of Array.isArray(items) ? items : []) {
    categories.set(item.category, [...(categories.get(item.category) ?? []), item]);
  }
  return [...categories];
}
