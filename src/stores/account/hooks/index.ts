export { type OptionList, reloadOptionList, useOptionList } from './useOptionList';
export { reloadPart, useUpToDate } from './useUpToDate';
