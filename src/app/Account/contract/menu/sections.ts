/*
 * Describes the menu of a trade account as data: titled sections of entries with a name, an icon
 * and an action. The contract sections come from one constant table per business, filtered by
 * margin mode; the password and logout sections follow them and are built on each call. Nothing
 * here navigates or checks by itself. The caller supplies the navigation and the account when it
 * calls `open`, and has to run the check that `guard` describes before doing so.
 */
import type { AccountBusinessType } from '@/config/accountTypes';
import {
  goToApplicationRecordsScreen,
  goToApplicationRenewalScreen,
  goToApplyForCreditLimitScreen,
  goToApplyForLimitAdjustmentScreen,
  goToEarlyTerminationScreen,
  goToEditPasswordScreen,
  goToOptionCreditLineScreen,
} from '@/navigation/goTo';
import type { Navigation } from '@/navigation/openPage';
import type { Routes } from '@/navigation/routes';
import type { SelectedTradeAccount } from '@/stores/account';
import type { AccountIconName } from '../../components/accountIcons';
import type { ActionGuard } from '../../TradeAccount/useGuardedAction';

export interface AccountSetting {
  name: string;
  /**
   * Must be unique within its section, because the menu uses it as the React key. It is also the
   * end of the button's test id: 'renewal.apply' becomes 'account.more.button.renewal.apply'.
   */
  testID: string;
  icon: AccountIconName;
  /**
   * The texts and rules of the check that precedes `open`. The menu opens an entry without a guard
   * directly.
   */
  guard?: ActionGuard;
  /** Undefined for the logout. */
  open?: (navigation: Navigation, accountDetail: SelectedTradeAccount) => void;
}

export interface SettingSection {
  /**
   * Serves as the React key of the section, so no two sections of one menu may share a title.
   */
  title: string;
  settings: AccountSetting[];
}

/** The menu entries of a trade account for one business. */
export function settingSections(
  moduleType: AccountBusinessType,
  { swapMarginMode }: SelectedTradeAccount,
): SettingSection[] {
  // Any business other than 'OPTION' gets the swap sections.
  const contract = moduleType === 'OPTION' ? OPTION_CONTRACT : SWAP_CONTRACT;
  // Only 'VARIABLE_LEVERAGE' hides the marked sections. An account without a margin mode keeps
  // them: undefined differs from that value, so `hasLimits` is true.
  const hasLimits = swapMarginMode !== 'VARIABLE_LEVERAGE';
  return [
    ...contract.filter(({ needsFixedLeverage }) => hasLimits || !needsFixedLeverage),
    {
      title: '安全设置',
      settings: [
        passwordSetting({ name: '登录密码', testID: 'loginPassword', icon: 'loginPassword', index: 0, moduleType }),
        passwordSetting({ name: '交易密码', testID: 'tradePassword', icon: 'tradePassword', index: 1, moduleType }),
      ],
    },
    { title: '账号设置', settings: [{ name: '退出登录', testID: 'account.logout', icon: 'leaveAccount' }] },
  ];
}

/**
 * The mark is either `true` or left out; a section without it appears for every margin mode.
 */
type ContractSection = SettingSection & { needsFixedLeverage?: true };

/**
 * Built once, when the module loads, so each guard remains the same object across renders: the one
 * a press hands to the guarded action is the one the menu later asks `isChecking` about. Building
 * the table this early works because `guard` and `recordsSetting` are function declarations and
 * thus hoisted.
 */
const SWAP_CONTRACT: ContractSection[] = [
  {
    title: '合约期限',
    settings: [
      {
        name: '申请续约',
        testID: 'renewal.apply',
        icon: 'renewal',
        guard: guard('申请续约', '进行申请续约'),
        open: (navigation, accountDetail) => goToApplicationRenewalScreen(navigation, { accountDetail }),
      },
      recordsSetting('renewal', 'renewal'),
    ],
  },
  {
    title: '融资额度',
    needsFixedLeverage: true,
    settings: [
      {
        name: '申请修改',
        testID: 'credit.modify',
        icon: 'modify',
        guard: guard('修改融资额度', '进行融资额度修改'),
        open: (navigation, accountDetail) => goToApplyForCreditLimitScreen(navigation, { accountDetail }),
      },
      recordsSetting('credit', 'creditLimit'),
    ],
  },
  {
    title: '单票额度',
    needsFixedLeverage: true,
    settings: [
      {
        name: '申请额度',
        testID: 'limit.apply',
        icon: 'credit',
        guard: guard('单票额度申请', '进行单票额度申请'),
        open: (navigation, accountDetail) => goToApplyForLimitAdjustmentScreen(navigation, { accountDetail }),
      },
      recordsSetting('limit', 'limitAdjustment'),
    ],
  },
  {
    title: '终止合约',
    settings: [
      {
        name: '提前终止',
        testID: 'termination.apply',
        icon: 'termination',
        guard: guard('提前终止'),
        open: (navigation, accountDetail) => goToEarlyTerminationScreen(navigation, { accountDetail }),
      },
      recordsSetting('termination', 'termination'),
    ],
  },
];

/**
 * No section here carries `needsFixedLeverage`, so the margin mode doesn't change the option menu.
 */
const OPTION_CONTRACT: ContractSection[] = [
  {
    title: '授信额度',
    settings: [
      {
        name: '申请修改',
        testID: 'optionCredit.modify',
        icon: 'modify',
        guard: guard('修改授信额度', '进行授信额度修改'),
        open: (navigation, accountDetail) => goToOptionCreditLineScreen(navigation, { accountDetail }),
      },
      recordsSetting('optionCredit', 'optionCreditLimit'),
    ],
  },
];

/** Omit `withoutPassword` for applications that are confirmed with a code instead of the trade password. */
function guard(inSettlement: string, withoutPassword?: string): ActionGuard {
  // The `&&` keeps an omitted `withoutPassword` undefined; the template alone would produce a
  // message ending in "undefined". With '进行申请续约' the message reads '当前交易账户暂无交易密码，无法进行申请续约'.
  return {
    inSettlement,
    withoutPassword: withoutPassword && `当前交易账户暂无交易密码，无法${withoutPassword}`,
    allowsUnknownStatus: true,
  };
}

/**
 * `section` only shapes the test id, while `type` selects the kind of records on the page. The two
 * can differ, as 'credit' and 'creditLimit' do. There is no guard, so past applications open
 * without a check.
 */
function recordsSetting(section: string, type: Routes['ApplicationRecords']['type']): AccountSetting {
  return {
    name: '申请记录',
    testID: `${section}.records`,
    icon: 'records',
    open: (navigation, accountDetail) => goToApplicationRecordsScreen(navigation, { accountDetail, type }),
  };
}

/**
 * Takes `testID` without its prefix: 'loginPassword' becomes 'security.loginPassword'. `open` is
 * left out because it is derived from `index` and `moduleType`.
 */
interface PasswordSetting extends Omit<AccountSetting, 'open' | 'guard'> {
  index: 0 | 1;
  moduleType: AccountBusinessType;
}

/**
 * May be a `const` only because it is called inside `settingSections`, after the module has
 * loaded. Calling it from the constant tables above would fail, as it isn't initialized at that
 * point.
 */
const passwordSetting = ({ index, moduleType, testID, ...setting }: PasswordSetting): AccountSetting => ({
  ...setting,
  testID: `security.${testID}`,
  open: (navigation, accountDetail) =>
    goToEditPasswordScreen(navigation, { index, title: '设置交易账户密码', accountDetail, moduleType }),
});
