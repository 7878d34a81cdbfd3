import { useState } from 'react';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { getHelpListApi, type HelpItem } from '@/services/http/api/help';
import { sleepMs } from '@/utils/sleep';
import { groupByCategory } from './groupByCategory';

/** Minimum time to show the toast, even after a fast response. */
const TOAST_MS = 300;

/** The questions by category; undefined until they are loaded. A failed request keeps the loaded ones. */
export function useHelp() {
  const [categories, setCategories] = useState<[category: string, items: HelpItem[]][]>();
  const [hasFailed, setHasFailed] = useState(false);
  const load = async () => {
    const result = await getHelpListApi();
    setHasFailed(!result.success);
    if (result.success) setCategories(groupByCategory(result.data));
    return result;
  };
  const refresh = async () => {
    const toast = Toast.loading('加载中...');
    const [result] = await Promise.all([load(), sleepMs(TOAST_MS)]);
    Toast.remove(toast); // not all toasts: a failed request has shown one of its own
    if (!result.success) tellLoadFailure(result, '加载失败，请稍后重试');
  };
  return { categories, hasFailed, load, refresh };
}
