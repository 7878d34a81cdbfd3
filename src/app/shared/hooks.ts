/** Hooks from one place. For screens only, like `config.ts` beside it. */
export * from '@/stores/account/hooks';
export { startThemeListener, useGlobalStore } from '@/stores/global';
export { useUrlSpeedTest } from '@/stores/realtime/useUrlSpeedTest';
