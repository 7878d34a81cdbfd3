/**
 * Settings, constants and text maps from one place. Unused, and stays: new pages import the single files, so that they
 * load no more than they need.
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
