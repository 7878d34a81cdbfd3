import { useState } from 'react';
import { Toast } from '@/components/Toast';
import { getHelpListApi, type HelpItem } from '@/services/http/api/help';
import { sleepMs } from '@/utils/sleep';
import { groupByCategory } from './groupByCategory';

/** Long enough to be read, however fast the answer comes. */
const TOAST_MS = 300;

/** The questions by category; undefined before the first answer. */
export function useHelp() {
  const [categories, setCategories] = useState<[category: string, items: HelpItem[]][]>();
  const load = async () => {
    const { data } = await getHelpListApi();
    setCategories(groupByCategory(data));
  };
  const refresh = async () => {
    const toast = Toast.loading('加载中...');
    await Promise.all([load(), sleepMs(TOAST_MS)]);
    Toast.remove(toast); // only this one: a failure has meanwhile put its own in its place
  };
  return { categories, load, refresh };
}
