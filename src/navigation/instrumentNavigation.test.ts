/*
 * Checks which screen a tapped instrument leads to under different server settings. Each case
 * calls `navigateForInstrumentSelection` with a fake handle and compares the payload of the first
 * action dispatched.
 */
import { INIT_SYSTEM_CONFIG, type SystemConfig, type SystemVariable } from '@/config/systemConfig';
import { navigateForInstrumentSelection } from './instrumentNavigation';

/**
 * Lays a case's settings over the defaults, so that it names only those that matter to it.
 */
const config = (variables: Partial<SystemVariable>): SystemConfig => ({
  systemVariable: { ...INIT_SYSTEM_CONFIG.systemVariable, ...variables },
});
const orderScreen = { name: 'BuyOrSellScreen' };
const stockPage = { name: 'Main', params: { screen: 'StockScreen' } };

const shown = { HIDDEN_STOCK_CHART_MODULE: {}, SUPPORT_MARKET: 'SH, HK' };
/**
 * The id ends in "HK", but the setting says "HKEX"; `isChartHidden` translates the one into the
 * other.
 */
const hiddenInHongKong = { ...shown, HIDDEN_STOCK_CHART_MODULE: { hiddenKlineByExchange: ['HKEX'] } };
const hiddenForFunds = { ...shown, HIDDEN_STOCK_CHART_MODULE: { hiddenKlineByInstrumentType: ['PUBLIC_FUND'] } };
const viaSwap = { ...orderScreen, params: { moduleType: 'SWAP', quote: { latestPrice: 1 } } };

it.each([
  ['the default settings', INIT_SYSTEM_CONFIG, '600000.SH', orderScreen],
  ['charts for its market', config(shown), '600000.SH', stockPage],
  ['charts for its market, named after a blank', config(shown), '00700.HK', stockPage],
  ['charts hidden for its exchange', config(hiddenInHongKong), '00700.HK', orderScreen],
  ['charts hidden for another exchange', config(hiddenInHongKong), '600000.SH', stockPage],
  ['charts hidden for its type', config(hiddenForFunds), '600000.SH', orderScreen],
  ['a market without stock pages', config(shown), 'EXMP.US', viaSwap],
  ['an id without a market', config({ ...shown, SUPPORT_MARKET: '' }), '600000', viaSwap],
  ['no settings', undefined, '600000.SH', viaSwap],
])('with %s, a tap on an instrument opens the right screen', (_case, systemConfig, instrumentId, expected) => {
  // The handle claims the focus, so `openPage` pushes the order screen.
  const navigation = { dispatch: jest.fn(), isFocused: () => true };
  const item = { instrumentId, instrumentType: 'PUBLIC_FUND', quote: { latestPrice: 1 } };
  navigateForInstrumentSelection({ navigation, item, fromPage: { name: 'Market' }, systemConfig });
  // `toMatchObject` ignores further parameters such as `record`, so a case lists only what
  // identifies its screen.
  expect(navigation.dispatch.mock.calls[0][0].payload).toMatchObject(expected);
});
