export { type OptionList, reloadOptionList, useOptionList } from './useOptionList';
export { useUpToDate } from './useUpToDate';
