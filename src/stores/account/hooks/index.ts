export { useFundChannel } from './useFundChannel';
