/*
 * Runs the pure helpers of the debug console through tables of cases: which entries a filter
 * leaves, and which text and colour a request's status gets. A filter row names just the fields
 * that differ from the neutral filter it is spread over.
 */
import { themeColors } from '@/stores/theme';
import { statusLabel, WARNING_ORANGE } from './statusLabel';
import { filterLogs, type LogFilter } from './view';

/**
 * The messages differ just in their last word, so 'LINE OF E' finds "A Line of error" alone, and
 * only if case is ignored.
 */
const logs = (['error', 'log', 'info'] as const).map((type) => ({
  id: type,
  type,
  message: `A Line of ${type}`,
  timestamp: '',
}));

it.each<[Partial<LogFilter>, string[]]>([
  [{}, ['error', 'log', 'info']],
  [{ level: 'log' }, ['log']],
  [{ search: 'LINE OF E' }, ['error']],
  [{ search: 'of e', exclude: true }, ['log', 'info']],
  [{ exclude: true }, ['error', 'log', 'info']],
])('filter %p shows %p', (filter, shown) => {
  expect(filterLogs(logs, { level: 'all', search: '', exclude: false, ...filter }).map(({ id }) => id)).toEqual(shown);
});

const { success, error, primary } = themeColors.light;

it.each([
  [{}, 'PENDING', primary],
  [{ status: 200 }, '200', success],
  [{ status: 404, error: '无法连接' }, 'ERROR  404', error],
  [{ error: 'Network request failed' }, 'ERROR', error],
  [{ error: 'signal is aborted without reason' }, '请求被取消', WARNING_ORANGE],
])('request %p has the status "%s"', (request, text, color) => {
  expect(statusLabel(request, themeColors.light)).toEqual({ text, color });
});
