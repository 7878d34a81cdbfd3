/*
 * Shows the selected trade account as a card, with tabs if both businesses are enabled. Data flows
 * from the account store to `Funds`, which decides between figures, spinner and error message, and
 * on to `Figures`, which lays out the texts from `fundFigures`. Whether amounts are visible is
 * store state too, with one flag per business: `Eye` writes the flags, and `Figures` and
 * `useCashDetail` act on them. The chosen currency and the running identity check are local to
 * `Figures` and are lost when it is mounted anew.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { showExplanation } from '@/components/ExplainButton';
import { FittedText } from '@/components/FittedText';
import { globalFont } from '@/components/styles';
import { TabSelector } from '@/components/TabSelector';
import { Toast } from '@/components/Toast';
import { type AccountBusinessType, BUSINESSES } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import { goToCommonScreen, goToEditTradePasswordScreen, resetToAccountList } from '@/navigation/goTo';
import { leaveLater } from '@/navigation/leaving';
import { BusinessType } from '@/services/http/api/security';
import { supportedCurrenciesOf, useAccountStore } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { ACCOUNT_TYPOGRAPHY, AccountCardWrapper, LARGEST_LABEL } from '../../components/AccountCardWrapper';
import { AccountIcon } from '../../components/AccountIcon';
import { BalanceEye } from '../../components/BalanceEye';
import { CurrencySwitch } from '../../components/CurrencySwitch';
import { DataItem } from '../../components/DataItem';
import { useLabelColor } from '../../components/useLabelColor';
import { useIsAccountPageShown } from '../../useAccountPage';
import { DataRow } from '../DataRow';
import { ErrorTips, LoadingBlock } from '../ErrorTips';
import { ExpandToggle } from '../ExpandToggle';
import { useExpandableStore } from '../pageState';
import { AccountSelector } from './AccountSelector';
import { AccountState } from './AccountState';
import { CashDetail } from './CashDetail';
import { fundFigures } from './fundFigures';

/**
 * The order here is the order of the tabs.
 */
const TABS = (['SWAP', 'OPTION'] as const).map((key) => ({ key, label: BUSINESSES[key].label }));

/** The selected trade account: its name, and the funds of one business. */
export function TradeAccountCard() {
  const account = useAccountStore((state) => state.trsAccountDetail);
  const business = useAccountStore((state) => state.shownBusiness);
  // The choice is kept in the store, so it outlives this component.
  const choose = (chosen: AccountBusinessType) =>
    useAccountStore.getState().accountStoreUpdateState('shownBusiness', chosen);
  // `Figures` reads the account's currency only as the initial value of its state. Without the
  // key, going from a CNY account to a USD account would keep CNY selected; with it, `Funds` and
  // all below it start afresh.
  return (
    <AccountCardWrapper header={<AccountSelector />}>
      {account.enableSwap && account.enableOption && (
        <View style={styles.tabs}>
          <TabSelector tabs={TABS} activeTab={business} onTabChange={choose} />
        </View>
      )}
      {/* the key resets the state for another account */}
      <Funds key={`${account.partyCode} ${account.accountCurrency}`} business={business} />
    </AccountCardWrapper>
  );
}

/**
 * Used when there is no record, or one without a message of its own.
 */
const FUNDS_FAILED = '资金数据获取失败，请联系客户经理';

/**
 * Decides what stands below the tabs. A record with `tips` counts as failed, and its `tips` are
 * the error message.
 */
function Funds({ business }: { business: AccountBusinessType }) {
  const account = useAccountStore((state) => state.trsAccountDetail);
  const { state, isKnown, reload } = useUpToDate('accountDetail', { isShown: useIsAccountPageShown('交易账户') });
  const funds = business === 'SWAP' ? account.swapFundDetail : account.optionFundDetail;
  // Only for swaps is a missing record accepted as an answer. For options it leads to the spinner
  // or the error message.
  const hasNone = business === 'SWAP' && isKnown && !funds; // the card then has a "-" for each figure
  // Comes before the check for loading, so figures that are already there stay on the card while
  // they are loaded again.
  if (hasNone || (funds && !funds.tips)) return <Figures business={business} />;
  return state === 'loading' ? <LoadingBlock /> : <ErrorTips message={funds?.tips || FUNDS_FAILED} onPress={reload} />;
}

function Figures({ business }: { business: AccountBusinessType }) {
  const account = useAccountStore((state) => state.trsAccountDetail);
  // Each business has its own flag, so opening the swap amounts leaves the option amounts as they
  // were.
  const isVisible = useAccountStore((state) => state[EYES[business]]);
  const { isExpanded, toggle } = useExpandableStore();
  const [currency, setCurrency] = useState<Currency>(account.accountCurrency ?? 'CNY');
  // Kept here and not in `Eye`, because the button beside the gain needs it as well: during a
  // check it shows a toast instead of the explanation.
  const [isChecking, setChecking] = useState(false);
  const openCashDetail = useCashDetail(business, isVisible);
  const { total, gain, main, more } = fundFigures(account, { business, currency, isVisible });
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useLabelColor();
  // Shared by the labels of the total and the gain, so that they keep the same size and colour.
  const label = { maxFontSizeMultiplier: LARGEST_LABEL, style: [styles.labelText, { color: quietColor }] };
  // Unknown currencies count as 0, so there is no switch; one currency gives none either, two or
  // more do. Option funds aren't converted.
  const canConvert = business === 'SWAP' && (supportedCurrenciesOf(account)?.length ?? 0) > 1;
  // The outer `Pressable` isn't accessible, as it would otherwise merge its content into one
  // element and screen readers couldn't reach the buttons inside. Its `onPress` may be undefined,
  // and a tap then does nothing. The cells use their labels as keys, so labels must be unique
  // within `main` and within `more`. The key on `Eye` mounts a new one when the business changes.
  return (
    <>
      <Pressable accessible={false} onPress={openCashDetail}>
        <View style={styles.line}>
          <View style={styles.label}>
            <Text {...label}>{total.label}</Text>
            {canConvert && <CurrencySwitch value={currency} onChange={setCurrency} />}
          </View>
          <Pressable
            accessibilityRole="button"
            hitSlop={10}
            onPress={() => (isChecking ? Toast.info('正在验证身份，请稍候', 1.5) : explainGain())}
            style={styles.label}
          >
            <Text {...label}>{gain.label}</Text>
            <AccountIcon name="info" size={16} color={quietColor} />
          </Pressable>
        </View>
        <View style={[styles.line, styles.amounts]}>
          <View style={styles.total}>
            <FittedText style={[styles.totalText, { color }]}>{total.text}</FittedText>
            <Eye key={business} business={business} isVisible={isVisible} onCheckingChange={setChecking} />
          </View>
          <FittedText style={[styles.gain, { color }]}>{gain.text}</FittedText>
        </View>
        <DataRow>
          {main.map(({ label, text }) => (
            <DataItem key={label} label={label} value={text} />
          ))}
        </DataRow>
        {isExpanded && (
          <DataRow>
            {more.map(({ label, text }) => (
              <DataItem key={label} label={label} value={text} />
            ))}
            {business === 'SWAP' && <AccountState account={account} />}
          </DataRow>
        )}
      </Pressable>
      <ExpandToggle isExpanded={isExpanded} onToggle={toggle} />
    </>
  );
}

/**
 * The store field that holds the visibility for each business. `as const` keeps the exact names,
 * which lets them index the store's state.
 */
const EYES = { SWAP: 'swapEyeVisible', OPTION: 'optionEyeVisible' } as const;

const explainGain = () =>
  showExplanation({
    title: '盈亏提示',
    contentText: '若账户币种与证券交易币种不一致，则持仓时账户资产将同时受到汇率变动影响，盈亏数据仅供参考',
  });

/** Opens the cash in each currency. Undefined when there is only one currency, or the amounts are hidden. */
function useCashDetail(business: AccountBusinessType, isVisible: boolean) {
  const navigation = useNavigation();
  // Both hooks run before the early return below, since React needs the same hooks in the same
  // order on every render.
  const currencies = supportedCurrenciesOf(useAccountStore((state) => state.trsAccountDetail));
  // Unknown currencies don't prevent opening, unlike for the currency switch: undefined passes,
  // while a list with only CNY stops here.
  if (business !== 'SWAP' || !isVisible || (currencies && currencies.length <= 1)) return undefined;
  return () => goToCommonScreen(navigation, { title: '资金明细', content: <CashDetail /> });
}

const READING_MS = 800;

interface EyeProps {
  business: AccountBusinessType;
  isVisible: boolean;
  /**
   * Sets `isChecking` in `Figures`.
   */
  onCheckingChange: (isChecking: boolean) => void;
}

/**
 * Connects `BalanceEye` to the account store and to navigation. It holds no state itself: the flag
 * comes in as `isVisible`, and changes go out through the store.
 */
function Eye({ business, isVisible, onCheckingChange }: EyeProps) {
  const navigation = useNavigation();
  const account = useAccountStore((state) => state.trsAccountDetail);
  const update = useAccountStore((state) => state.accountStoreUpdateState);
  // Doesn't navigate itself but hands the navigation to `leaveLater`, along with the delay. The
  // name and code sent to the password screen are those of the account at the time of the render.
  const setPassword = () =>
    leaveLater(
      navigation,
      () =>
        goToEditTradePasswordScreen(navigation, {
          username: account.partyName,
          account: account.partyCode,
          businessType: BusinessType.CHANGE_TRS_PAY_PASSWORD,
          callback: () => resetToAccountList(navigation, { index: 1 }),
        }),
      READING_MS,
    );
  return (
    <BalanceEye
      account={account}
      isOpen={isVisible}
      onCheckingChange={onCheckingChange}
      onChange={(isOpen) => update(EYES[business], isOpen)}
      onExpired={() => {
        // Closes the eyes of both businesses, not only the one shown, or the amounts on the other
        // tab would stay visible.
        for (const eye of Object.values(EYES)) update(eye, false);
      }}
      onMissingPassword={() => void setPassword()}
    />
  );
}

/**
 * `flexShrink` on both sides of a line lets a long total and a long gain share the width instead
 * of pushing each other off the card.
 */
const styles = StyleSheet.create({
  tabs: { marginBottom: 12 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  label: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  labelText: { fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_LABEL, lineHeight: 22 },
  amounts: { marginTop: 4, marginBottom: 16 },
  total: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  totalText: { ...globalFont.numberBold, flexShrink: 1, fontSize: ACCOUNT_TYPOGRAPHY.TOTAL_ASSET_AMOUNT },
  gain: {
    ...globalFont.numberRegular,
    flexShrink: 1,
    fontSize: ACCOUNT_TYPOGRAPHY.PROFIT_LOSS_AMOUNT,
    fontWeight: '500',
  },
});
