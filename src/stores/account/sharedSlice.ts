import { type FundTopic, FundTopicEnum } from '@/config/fundTopics';
import type { CalcForwardResult } from '@/services/http/api/applications';
import type { AccountStoreState, SliceActions } from './types';

/** What several account screens share and no server call fills. */
export const freshSharedState = () => ({
  /** The account centre's page: 0 capital account, 1 trade accounts. */
  tabIndex: 0,
  /** Each topic's flag flips with every frame of the fund channel; screens reload when theirs does. */
  fundTopicFlagMap: Object.fromEntries(Object.keys(FundTopicEnum).map((topic) => [topic, false])) as Record<
    FundTopic,
    boolean
  >,
  /** The page on which the account-opening wizard is, and that of the risk questionnaire. */
  accountData: {} as Partial<CalcForwardResult>,
  riskAssessmentData: {} as Partial<CalcForwardResult>,
  /** The login screen's timer, left here so that a logout can stop it. */
  timerRefData: {} as { timerRef?: { intervalTimer?: ReturnType<typeof setInterval> | null } },
  /** Ids of the last verification codes sent; they go back with the code. */
  smsCaptchaId: null as string | null,
  emailCaptchaId: null as string | null,
});
export type SharedState = ReturnType<typeof freshSharedState>;

export interface SharedActions {
  /** Sets one field that has no action of its own. */
  accountStoreUpdateState: <Field extends keyof AccountStoreState>(
    field: Field,
    value: AccountStoreState[Field],
  ) => void;
  setFundTopicFlag: (topic: FundTopic, flag: boolean) => void;
  setTabIndex: (tabIndex: number) => void;
}

export const createSharedActions: SliceActions<SharedActions> = (set) => ({
  accountStoreUpdateState: (field, value) => set({ [field]: value }),
  setFundTopicFlag: (topic, flag) =>
    set(({ fundTopicFlagMap }) => ({ fundTopicFlagMap: { ...fundTopicFlagMap, [topic]: flag } })),
  setTabIndex: (tabIndex) => set({ tabIndex }),
});
