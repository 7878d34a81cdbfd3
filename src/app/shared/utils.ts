/** Helpers from one place, like `config.ts`. */
export { Toast } from '@/components/Toast';
export * from '@/navigation/goTo';
export * from '@/navigation/leaving';
export { allowSwipeBack as handleGesture } from '@/navigation/leaving';
export { copy } from '@/platform/clipboard';
export { compressImageNative, saveManipulatedImageAsJpeg } from '@/platform/pictures';
export {
  clearStorage,
  filterHasLoggedInTradeAccounts,
  getBalanceEyeJson,
  getTrsPartyCode,
  getTrsTfaToken,
  getTrsToken,
  logoutTrs,
  removeBalanceExpired,
  removeTrsTfaToken,
  setBalanceEyeInfo,
  setTrsTfaToken,
  tradeAccountHasLogin,
} from '@/services/session';
export * from '@/utils/blob';
export * from '@/utils/chinaTime';
export * from '@/utils/diff';
export { changedEntries as diffObj } from '@/utils/diff';
export * from '@/utils/formValidation';
export * from '@/utils/json';
export * from '@/utils/number';
export { formatAmount as handleNumber, formatRate as handleRateData } from '@/utils/number';
export * from '@/utils/options';
export * from '@/utils/pdfAttachment';
export * from '@/utils/random';
export * from '@/utils/sleep';
export * from '@/utils/tagText';
export { parseTagText as parseStringToSchemaJSON } from '@/utils/tagText';
