export { useUpToDate } from './useUpToDate';
