/*
 * Maps a request's status and error to a label and a colour; the first matching case wins.
 */
import type { NetworkRequestRecord } from '@/services/observability/debugConsole';
import type { ThemePalette } from '@/stores/theme';

export const WARNING_ORANGE = '#FF9800';

/** The status of a request as text and colour. */
export function statusLabel(
  { status, error }: Pick<NetworkRequestRecord, 'status' | 'error'>,
  colors: Pick<ThemePalette, 'error' | 'success' | 'primary'>,
): { text: string; color: string } {
  // Must precede the general error case, since a cancelled request also has an error.
  if (error && /aborted|canceled/.test(error)) return { text: '请求被取消', color: WARNING_ORANGE };
  if (error) return { text: status ? `ERROR  ${status}` : 'ERROR', color: colors.error };
  if (!status) return { text: 'PENDING', color: colors.primary };
  if (status >= 400) return { text: `${status}`, color: colors.error };
  // 204 is shown as success; 304 gets the neutral primary colour.
  return { text: `${status}`, color: status >= 200 && status < 300 ? colors.success : colors.primary };
}
