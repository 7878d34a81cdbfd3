/** Only errors and user actions ("info") are recorded; the server knows the other levels, too. */
export const LogLevel = { DEBUG: 'debug', INFO: 'info', WARN: 'warn', ERROR: 'error', FATAL: 'fatal' } as const;
export type LogLevel = (typeof LogLevel)[keyof typeof LogLevel];

export const LogType = {
  NETWORK_ERROR: 'network_error',
  RUNTIME_ERROR: 'runtime_error',
  CRASH: 'crash',
  USER_ACTION: 'user_action',
  SYSTEM: 'system',
} as const;
export type LogType = (typeof LogType)[keyof typeof LogType];
