/** Hooks from one place, like `config.ts`. */
export { usableCards, useBankCards as useGetAccountBank } from '@/app/Account/money/bankCards/useBankCards';
export {
  buildScaleLimitMap,
  clearScaleLimitConfigCache,
  fetchScaleLimitConfigList,
} from '@/features/options/minimumSize';
export * from '@/stores/account/hooks';
export { startThemeListener, useGlobalStore } from '@/stores/global';
export { useUrlSpeedTest } from '@/stores/realtime/useUrlSpeedTest';
export * from './requestHooks';
