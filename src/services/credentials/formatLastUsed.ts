const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago a saved login was last used; from a month on its date. */
export function formatLastUsed(lastUsed: string): string {
  const age = Date.now() - new Date(lastUsed).getTime();
  if (age < MINUTE) return '刚刚';
  if (age < HOUR) return `${Math.floor(age / MINUTE)}分钟前`;
  if (age < DAY) return `${Math.floor(age / HOUR)}小时前`;
  const days = Math.floor(age / DAY);
  if (days === 1) return '昨天';
  if (days < 7) return `${days}天前`;
  if (days < 30) return `${Math.floor(days / 7)}周前`;
  const date = new Date(lastUsed);
  return `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
}
