export { reloadPart, useUpToDate } from './useUpToDate';
