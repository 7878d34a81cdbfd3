/*
 * Turns the fund records of a trade account into labelled texts, without React or the store, so
 * that the card only has to lay them out. `fundFigures` chooses the record and the tables of cells
 * by business and margin mode. A visible value is first reduced to one amount by `valueIn`, then
 * formatted by `textOf`, which gives "-" for a missing one; hidden values all become the same
 * stars.
 */
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { OptionFundDetail, SwapFundDetail } from '@/services/http/api/accounts';
import type { Amount, AmountByCurrency } from '@/services/http/api/records';
import type { SelectedTradeAccount } from '@/stores/account';
import { formatAmount, isPositive, numberToStars } from '@/utils/number';

interface Figure {
  label: string;
  text: string;
}

export interface FundFigures {
  total: Figure;
  gain: Figure;
  /** Always visible. */
  main: Figure[];
  /** Visible when the card is expanded. */
  more: Figure[];
}

/**
 * `keyof` makes the compiler reject a field that the record doesn't have. The order of the cells
 * in a table is their order in the result.
 */
type Cell<Funds> = [label: string, field: keyof Funds];

const SWAP_MAIN: Cell<SwapFundDetail>[] = [
  ['可用购买力', 'balanceAmount'],
  ['持仓市值', 'marketValueAmount'],
  ['冻结资金', 'frozenFundAmount'],
];
/**
 * Also used when the margin mode is unknown, as only 'VARIABLE_LEVERAGE' selects the other table.
 */
const FIXED_LEVERAGE: Cell<SwapFundDetail>[] = [
  ['保证金', 'marginAmount'],
  ['授权购买力', 'authorizedBalanceAmount'],
  ['融资资金', 'financingAmount'],
  ['总盈亏', 'totalPlAmount'],
  ['净资产', 'netAssetsAmount'],
];
const VARIABLE_LEVERAGE: Cell<SwapFundDetail>[] = [
  ['可用资金', 'availableFundAmount'],
  ['累计总盈亏', 'historyRealizedPnlAmount'],
];
const OPTION_MAIN: Cell<OptionFundDetail>[] = [
  ['可用购买力', 'availablePurchasePower'],
  ['存续合约价值', 'positionContractValue'],
  ['冻结资金', 'frozenFund'],
];
const OPTION_MORE: Cell<OptionFundDetail>[] = [
  ['可用资金', 'availableAmount'],
  ['可提取资金', 'withdrawableAmount'],
  ['授信额度', 'creditRiskLimit'],
];

interface Shown {
  business: AccountBusinessType;
  /** The currency that swap funds are shown in; option funds are always in CNY. */
  currency: Currency;
  isVisible: boolean;
}

/** The figures on the card of a trade account, formatted. */
export function fundFigures(account: SelectedTradeAccount, { business, currency, isVisible }: Shown): FundFigures {
  // An absent record becomes an empty one, so that each of its fields reads as undefined and shows
  // as "-".
  const { swapFundDetail = {}, optionFundDetail = {}, swapMarginMode } = account;
  const show = (value: FundValue, format: (amount: Amount) => string = formatAmount) =>
    isVisible ? textOf(valueIn(value, currency), format) : numberToStars();
  // The cast switches off the check of the field's type, so a table may only name fields that hold
  // amounts.
  const figures = <Funds extends object>(funds: Funds, cells: Cell<Funds>[]): Figure[] =>
    cells.map(([label, field]) => ({ label, text: show(funds[field] as FundValue) }));

  // Option amounts are plain values, which `valueIn` returns as they are, whatever `currency`
  // says. The gain has no plus sign here: 12 gives "12.00".
  if (business === 'OPTION') {
    return {
      total: { label: '净资产', text: show(optionFundDetail.netAssets) },
      gain: { label: '存续净收益', text: show(optionFundDetail.survivalNetIncome) },
      main: figures(optionFundDetail, OPTION_MAIN),
      more: figures(optionFundDetail, OPTION_MORE),
    };
  }
  const isVariable = swapMarginMode === 'VARIABLE_LEVERAGE';
  const { netAssetsAmount, totalFundAmount, positionPnlAmount } = swapFundDetail;
  // For the gain, a missing value becomes 0 if there is a fund record, and stays undefined without
  // one, which gives "-". This has to test `account.swapFundDetail`, because the local
  // `swapFundDetail` defaults to an object and is then truthy. The amount passes `valueIn` twice;
  // the second pass leaves a plain amount alone.
  return {
    total: {
      label: swapMarginMode === 'FIXED_LEVERAGE' ? '总资产' : '净资产',
      text: show(isVariable ? netAssetsAmount : totalFundAmount),
    },
    // the server may omit it when there are no positions
    gain: {
      label: '持仓盈亏',
      text: show(valueIn(positionPnlAmount, currency) ?? (account.swapFundDetail && 0), withSign),
    },
    main: figures(swapFundDetail, SWAP_MAIN),
    more: figures(swapFundDetail, isVariable ? VARIABLE_LEVERAGE : FIXED_LEVERAGE),
  };
}

export type FundValue = Amount | AmountByCurrency | null | undefined;

/** Some servers send one amount per currency, others a single amount. */
export const valueIn = (value: FundValue, currency: Currency | undefined): Amount | null | undefined =>
  typeof value === 'object' && value !== null ? currency && value[currency] : value;

/**
 * Compares with null and undefined instead of testing for truthiness, so that 0 is formatted and
 * not shown as "-".
 */
const textOf = (value: Amount | null | undefined, format: (amount: Amount) => string) =>
  value === null || value === undefined ? '-' : format(value);

/**
 * Adds only the plus: 1234.5 gives "+1,234.50", while 0 gives "0.00" and -1234.5 keeps the minus
 * from `formatAmount`.
 */
const withSign = (value: Amount) => (isPositive(value) ? `+${formatAmount(value)}` : formatAmount(value));
