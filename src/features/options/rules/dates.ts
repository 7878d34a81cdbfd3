import { recordTime } from '@/utils/chinaTime';

/**
 * The day on which an option starts or ends, in China: "YYYY-MM-DD", or '' if it can't be read. Read as a text, since the
 * number 20270117 is a date, too, and no time in milliseconds.
 */
export const dayOf = (sent: unknown): string => recordTime(String(sent), '').slice(0, 10);

/** The same for display. A date that can't be read is shown as it came. */
export const dateText = (sent: unknown): string => dayOf(sent) || String(sent || '--');
