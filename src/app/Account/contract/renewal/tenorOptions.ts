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
  const sent = typeof setting === 'string' ? parse(setting) : setting;
  const options = Array.isArray(sent) ? sent.filter(isOption) : [];
  return options.length > 0 ? options : DEFAULT_TENOR_OPTIONS;
}

const parse = (text: string) => text.trim() && safeParseJSON<unknown>(text.replace(/,(?=\s*[\]}])/g, ''), null);

const isOption = (option: unknown): option is Option<string> =>
  typeof (option as Option<string> | null)?.label === 'string' && typeof (option as Option<string>).value === 'string';
