export { useFundChannel } from './useFundChannel';
export { type CurrencyBankMap, useGetAccountBank } from './useGetAccountBank';
