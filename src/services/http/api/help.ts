import { postFixed } from './endpoint';
import { MANAGER_V1 } from './paths';

export interface HelpItem {
  category: string;
  question: string;
  /** HTML, as written by the broker's staff. */
  answer: string;
}

export const getHelpListApi = postFixed<HelpItem[]>(`${MANAGER_V1}/helpCenter/list`, 'capital', { body: {} });
