export { useCheckTfaValid } from './useCheckTfaValid';
export { useCheckTradePassword } from './useCheckTradePassword';
export { type CurrencyBankMap, useGetAccountBank } from './useGetAccountBank';
export { useGetRiskAssessmentStatus } from './useGetRiskAssessmentStatus';
export { useListWithExpired } from './useListWithExpired';
export { useOrderCalc } from './useOrderCalc';
