/**
 * Settings, constants and text maps from one place, for new screens: none uses it so far. Modules that screens depend on
 * must import the single files, or they would create import cycles.
 */
export * from '@/config/availableServers';
export * from '@/config/buildSettings';
export * from '@/config/capitalFlows';
export * from '@/config/colors';
export * from '@/config/currencies';
export * from '@/config/fundTopics';
export * from '@/config/markets';
export * from '@/config/readSystemVariables';
export * from '@/config/systemConfig';
export * from '@/config/themePreference';
export * from '@/config/tradeAccounts';
export * from '@/services/transport/chosenServer';
export { getApiUrl as getCustomApiUrl } from '@/services/transport/chosenServer';
