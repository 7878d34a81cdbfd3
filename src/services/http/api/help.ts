import { MANAGER_V1 } from '@/services/transport/paths';
import { postFixed } from './endpoint';

export interface HelpItem {
  category: string;
  question: string;
  /** HTML, as written by the broker's staff. */
  answer: string;
}

export const getHelpListApi = postFixed<HelpItem[]>(`${MANAGER_V1}/helpCenter/list`, 'capital', { body: {} });
