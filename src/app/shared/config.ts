/**
 * Settings, constants and text maps from one place. For screens only: a part that screens are built on imports the
 * single modules, since importing this one closes import cycles.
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
