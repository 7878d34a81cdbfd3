import type { CalcForwardResult } from '@/services/http/api/applications';
import type { AccountStoreState, SliceActions } from './types';

/** State that several account screens share and no server call loads. */
export const freshSharedState = () => ({
  /** The account centre's page: 0 capital account, 1 trade accounts. */
  tabIndex: 0,
  /** The first page of the account-opening form. */
  accountData: {} as Partial<CalcForwardResult>,
  /** Ids of the last verification codes sent; they go back with the code. */
  smsCaptchaId: null as string | null,
  emailCaptchaId: null as string | null,
});
export type SharedState = ReturnType<typeof freshSharedState>;

/** Fields that only their own action may write. */
type OwnedField =
  | 'trsAccountDetail'
  | 'hasLoginTradeAccounts'
  | 'trsAccountList'
  | 'capitalAccountList'
  | 'holdingInfo'
  | 'entrustedList'
  | 'optionRows';

export interface SharedActions {
  /** Sets a field that has no action of its own. */
  accountStoreUpdateState: <Field extends Exclude<keyof AccountStoreState, OwnedField>>(
    field: Field,
    value: AccountStoreState[Field],
  ) => void;
  setTabIndex: (tabIndex: number) => void;
}

export const createSharedActions: SliceActions<SharedActions> = (set) => ({
  accountStoreUpdateState: (field, value) => set({ [field]: value }),
  setTabIndex: (tabIndex) => set({ tabIndex }),
});
