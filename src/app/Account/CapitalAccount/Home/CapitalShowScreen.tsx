/*
 * Shows the summary of the capital accounts as a card: the total in the chosen currency, then the
 * available and the frozen funds in the same currency. The summary and the visibility come from
 * the account store, while the currency is state of this screen. A new choice renders the three
 * amounts again from the summary already in the store, without a request from here. Where a rate
 * is missing, a notice replaces the total, but the two details below stay.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { globalFont } from '@/components/styles';
import type { Currency } from '@/config/currencies';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { formatAmount, numberToStars } from '@/utils/number';
import { AccountCardWrapper } from '../../components/AccountCardWrapper';
import { AccountIcon } from '../../components/AccountIcon';
import { BalanceEye } from '../../components/BalanceEye';
import { DataItem } from '../../components/DataItem';
import { AssetDisplay } from './AssetDisplay';
import { isRateMissing, totalAssets } from './totalAssets';

/** The total of all capital accounts, converted into a currency that the customer chooses. */
export function CapitalShowScreen() {
  // Kept in the store, so the choice outlives this component and is shared with whatever else
  // reads it.
  const isVisible = useAccountStore((state) => state.capitalEyeVisible);
  const summary = useAccountStore((state) => state.capitalSummary);
  // Local state, so the screen starts with CNY again whenever it is mounted anew.
  const [currency, setCurrency] = useState<Currency>('CNY');
  // One function formats or masks the three amounts, so they can't differ in visibility.
  // `AssetDisplay` therefore gets no `isVisible`: its amount is already masked when it arrives.
  const shown = isVisible ? formatAmount : numberToStars;
  return (
    <AccountCardWrapper header={<Owner />}>
      <AssetDisplay
        amount={shown(totalAssets(summary, currency))}
        notice={isRateMissing(summary, currency) ? '汇率暂未公布，请联系客服' : undefined}
        currency={currency}
        onCurrencyChange={setCurrency}
        eye={
          <BalanceEye
            account="capital"
            capitalName={summary.partyCode}
            isOpen={isVisible}
            onChange={(isOpen) => useAccountStore.getState().accountStoreUpdateState('capitalEyeVisible', isOpen)}
          />
        }
      />
      <View style={styles.details}>
        <DataItem
          label="可用余额"
          autoFontSize={false}
          value={shown(summary.balanceExchangeMap[currency])}
          style={styles.detail}
        />
        <DataItem
          label="冻结资金"
          autoFontSize={false}
          value={shown(summary.frozenFundExchangeMap[currency])}
          style={styles.detail}
        />
      </View>
    </AccountCardWrapper>
  );
}

/**
 * The party code is that of the first account in the list; with an empty list it is undefined and
 * the icon stands alone.
 */
function Owner() {
  const primary = useGlobalStore((state) => state.colors.primary);
  const partyCode = useAccountStore((state) => state.capitalAccountList[0]?.partyCode);
  return (
    <View style={styles.owner}>
      <AccountIcon name="accountHolder" size={16} color="#fff" accentColor={primary} />
      <Text numberOfLines={1} style={styles.ownerText}>
        {partyCode}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  owner: { flexDirection: 'row', alignItems: 'center', gap: 6, height: 20 },
  ownerText: { ...globalFont.numberMedium, flexShrink: 1, fontSize: 14, color: '#fff' },
  details: { flexDirection: 'row' },
  detail: { width: '50%' },
});
