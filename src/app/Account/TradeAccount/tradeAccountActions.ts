/*
 * Maps each button of a trade account to the page it opens and, where needed, to the conditions an
 * account must meet first. The caller looks an action up by name, has its guard checked if there
 * is one, and then calls open with the navigation and the page's parameters. The names come from
 * the types of the two button tables, which ties this table to them.
 */
import {
  goToApplyForLimitAdjustmentScreen,
  goToContractManagementScreen,
  goToDrawCapitalScreen,
  goToMoreFunctionScreen,
  goToOptionOutstandingListScreen,
  goToOptionPlaceOrderListScreen,
  goToOptionQuickEnquiryScreen,
  goToStockSearchScreen,
  goToSubAccountTransferScreen,
  goToTradeLogScreen,
  goToTrsFlowLogScreen,
} from '@/navigation/goTo';
import type { Swipeable } from '@/navigation/leaving';
import type { Navigation } from '@/navigation/openPage';
import type { Routes } from '@/navigation/routes';
import type { tradeAccountOptionButtons, tradeAccountSwapButtons } from '../components/accountButtons';
import type { ActionGuard } from './useGuardedAction';
import { askToLogOut } from './useLogout';

/** The parameters of the opened page: the account, the business, and the mark for the page transition. */
type Params = Routes['TrsFlowLog'];

/**
 * The guard is plain data with the texts for a refusal. The check itself is done by the caller, so
 * calling open directly skips it.
 */
interface TradeAccountAction {
  /** Without it, every account can open the page. */
  guard?: ActionGuard;
  /**
   * Most entries are the navigation functions themselves, so these must accept the same two
   * arguments.
   */
  open: (navigation: Navigation & Swipeable, params: Params) => void;
}

/**
 * Derived from the button tables: a button with a new action doesn't compile until the record
 * below has an entry for it.
 */
type ActionName = (typeof tradeAccountSwapButtons | typeof tradeAccountOptionButtons)[number]['action'] | 'logout';

/** The actions of the buttons below the card of a trade account. */
export const tradeAccountActions: Record<ActionName, TradeAccountAction> = {
  quickTrade: {
    guard: guard('进行快捷交易', '发起快捷交易'),
    // Adds where the search was opened from to the usual parameters: AccountList with index 1.
    open: (navigation, params) =>
      goToStockSearchScreen(navigation, { ...params, fromPage: { name: 'AccountList', params: { index: 1 } } }),
  },
  tradeLog: { open: goToTradeLogScreen },
  myContract: { open: goToContractManagementScreen },
  moreFunction: { open: goToMoreFunctionScreen },
  trsFlowLog: { open: goToTrsFlowLogScreen },
  drawCapital: { guard: guard('提取资金', '发起新申请'), open: goToDrawCapitalScreen },
  subAccountTransfer: { guard: guard('货币划转', '发起货币划转'), open: goToSubAccountTransferScreen },
  limitAdjustment: {
    guard: guard('进行调整单票额度', '发起新申请'),
    open: goToApplyForLimitAdjustmentScreen,
  },
  quickEnquiry: { guard: guard('进行快捷询价', '发起快捷询价'), open: goToOptionQuickEnquiryScreen },
  holdingList: { guard: guard('查看持仓列表', '查看持仓列表'), open: goToOptionOutstandingListScreen },
  orderList: { guard: guard('查看下单列表', '查看下单列表'), open: goToOptionPlaceOrderListScreen },
  /** Unused, and stays: no table has this button. */
  logout: { open: (navigation) => void askToLogOut(navigation) },
};

/**
 * A function declaration, because the table above calls it while the module loads, before this
 * line is reached; a const would not be initialised yet.
 */
function guard(withoutPassword: string, inSettlement: string): ActionGuard {
  // The first text becomes a whole sentence here: 提取资金 gives "当前交易账户暂无交易密码，无法提取资金". The second
  // stays a fragment, because its beginning depends on the status of the account, such as
  // 结算状态的账户不支持 or 已结算的账户不支持.
  return { withoutPassword: `当前交易账户暂无交易密码，无法${withoutPassword}`, inSettlement };
}
