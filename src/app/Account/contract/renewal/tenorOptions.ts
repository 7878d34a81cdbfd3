import type { Option } from '@/components/OptionGrid';
import { safeParseJSON } from '@/utils/json';

const DEFAULT_TENOR_OPTIONS: readonly Option<string>[] = [
  { label: '1个月', value: 'ONE_MONTH' },
  { label: '3个月', value: 'THREE_MONTHS' },
  { label: '6个月', value: 'SIX_MONTHS' },
  { label: '12个月', value: 'TWELVE_MONTHS' },
  { label: '24个月', value: 'TWO_YEARS' },
];

/**
 * The possible extensions of a contract. The server sends a list or a JSON text, which is written by hand and may have
 * trailing commas.
 */
export function tenorOptions(setting: unknown): readonly Option<string>[] {
  if (Array.isArray(setting)) return setting.filter(isOption);
  if (typeof setting !== 'string' || !setting.trim()) return DEFAULT_TENOR_OPTIONS;
  const withoutTrailingCommas = setting.replace(/,(?=\s*[\]}])/g, '');
  const parsed = safeParseJSON<unknown>(withoutTrailingCommas, null);
  const options = Array.isArray(parsed) ? parsed.filter(isOption) : [];
  return options.length > 0 ? options : DEFAULT_TENOR_OPTIONS;
}

const isOption = (option: unknown): option is Option<string> =>
  typeof (option as Option<string> | null)?.label === 'string' && typeof (option as Option<string>).value === 'string';
