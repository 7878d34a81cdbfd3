import { InstrumentType } from '@/config/instrumentTypes';
import { type SelectedTradeAccount, supportedCurrenciesOf } from '@/stores/account';
import type { LoadState } from '@/stores/realtime/reloads';
import type { Instrument } from '@/utils/instrument';
import type { TradingAccount } from './useTradingAccount';

interface Situation extends Pick<TradingAccount, 'account' | 'accountsState' | 'detail' | 'detailState'> {
  instrument: Instrument;
  instrumentState: LoadState;
}

export interface OrderPermission {
  /** The title of the order button. */
  label: string;
  /** What the button does: nothing, place the order, or reload what failed to load. */
  action: 'none' | 'order' | 'reload';
  /** Shown above the form. */
  warning?: string;
}

export const LOADING_LABEL = '加载中...';
export const RELOAD_LABEL = '加载失败，点击重试';

/** Whether the account may trade the instrument as a swap, with the text to show if not. */
export function orderPermission({
  account,
  accountsState,
  detail,
  detailState,
  instrument,
  instrumentState,
}: Situation): OrderPermission {
  const warning = account && warningOf({ ...account, ...detail }, instrument);
  const refused = (label: string): OrderPermission => ({ label, action: 'none', warning });

  const obstacle = obstacleTo(instrument.enableSwap, { account, accountsState, instrumentState });
  if (obstacle) return { ...obstacle, warning };
  if (warning) return refused('下单');
  if (detailState !== 'loaded') return { ...untilLoaded(detailState), warning };
  const market = MARKET_TYPES[instrument.securityExchange ?? ''];
  const varieties = detail.swapTradeOrderVariety?.find(({ marketType }) => marketType === market);
  if (!varieties?.orderVarieties) return refused('暂无当前市场交易权限');
  const names = [instrument.instrumentType, OTHER_NAMES[instrument.instrumentType ?? '']];
  if (!varieties.orderVarieties.some((variety) => names.includes(variety))) return refused('暂无当前品种交易权限');
  return { label: '下单', action: 'order' };
}

type EnquirySituation = Omit<Situation, 'detailState' | 'instrument' | 'instrumentState'> &
  Partial<Pick<Situation, 'instrument' | 'instrumentState'>>;

/** Whether the account may send an enquiry about options: on this instrument, or on those that the form offers. */
export function enquiryPermission({
  account,
  accountsState,
  detail,
  instrument = { instrumentId: '', enableOption: true },
  instrumentState = 'loaded',
}: EnquirySituation): OrderPermission {
  const isAccountClosed = account && !{ ...account, ...detail }.enableOption;
  const isInstrumentClosed = obstacleOf(instrument.enableOption, instrumentState) === closedInstrument;
  const warnings = [
    isAccountClosed && '当前登录交易账号暂未开通期权服务，无法进行下单操作',
    isInstrumentClosed && closedInstrument.label,
  ];
  const warning = warnings.filter(Boolean).join('\n') || undefined;
  const obstacle = obstacleTo(instrument.enableOption, { account, accountsState, instrumentState });
  return { label: '发起询价', action: isAccountClosed ? 'none' : 'order', ...obstacle, warning };
}

const untilLoaded = (state: Exclude<LoadState, 'loaded'>): OrderPermission =>
  state === 'loading' ? { label: LOADING_LABEL, action: 'none' } : { label: RELOAD_LABEL, action: 'reload' };

/** The reasons that apply to swaps and options alike: no account, or an instrument that doesn't allow them. */
function obstacleTo(
  isOpen: boolean | undefined,
  { account, accountsState, instrumentState }: Pick<Situation, 'account' | 'accountsState' | 'instrumentState'>,
): OrderPermission | undefined {
  if (!account)
    return accountsState === 'loaded' ? { label: '暂无适用的交易账户', action: 'none' } : untilLoaded(accountsState);
  return obstacleOf(isOpen, instrumentState);
}

const closedInstrument: OrderPermission = { label: '当前标的暂无交易权限', action: 'none' };

function obstacleOf(isInstrumentOpen: boolean | undefined, state: LoadState): OrderPermission | undefined {
  if (state === 'loading') return untilLoaded('loading');
  if (state === 'failed' && isInstrumentOpen === undefined) return untilLoaded('failed');
  return isInstrumentOpen === true ? undefined : closedInstrument;
}

function warningOf(account: SelectedTradeAccount, instrument: Instrument): string | undefined {
  if (!account.enableSwap) return '当前登录交易账号暂未开通互换服务，无法进行下单操作';
  return isCurrencyAllowed(account, instrument)
    ? undefined
    : '当前登录交易账号暂未开通该股票交易币种服务，无法进行下单操作';
}

/** Accounts have permissions for these two markets only. */
const MARKET_TYPES: Readonly<Record<string, string | undefined>> = {
  SH: 'A_SHARE',
  SZ: 'A_SHARE',
  CFE: 'A_SHARE',
  HK: 'HONG_KONG',
};

/** Instrument types that permissions may also call by another name. */
const OTHER_NAMES: Readonly<Record<string, string | undefined>> = {
  [InstrumentType.PUBLIC_FUND]: 'ETF',
  [InstrumentType.INDEX_FUTURES]: 'INDEX',
};

/** Whether an account supports the instrument's currency. True if either is unknown: an empty list says nothing. */
export function isCurrencyAllowed(account: SelectedTradeAccount, { tradingCurrency }: Instrument): boolean {
  const supported = supportedCurrenciesOf(account) ?? [];
  return !tradingCurrency || supported.length === 0 || supported.includes(tradingCurrency);
}
