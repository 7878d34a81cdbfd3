/** Hooks from one place, like `config.ts`. */
export * from '@/stores/account/hooks';
export { startThemeListener, useGlobalStore } from '@/stores/global';
export { useUrlSpeedTest } from '@/stores/realtime/useUrlSpeedTest';
