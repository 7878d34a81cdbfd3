/*
 * Draws the widgets of the account screens one below the other, mostly from values written in
 * place, so that wide, negative and zero amounts can be compared at a glance. `Section` holds a
 * currency and a flag and hands them to the widgets that need an owner for their state, while
 * `Icons` builds its grid from the app's icon table. Presses on the function buttons are answered
 * by a toast with the button's name, and the risk assessment button opens an alert.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CapitalTiles } from '@/app/Account/CapitalAccount/CapitalTiles';
import { AssetContent } from '@/app/Account/CapitalAccount/Home/AssetContent';
import { AssetDisplay } from '@/app/Account/CapitalAccount/Home/AssetDisplay';
import { CurrencyFunds } from '@/app/Account/CapitalAccount/Home/CurrencyFunds';
import { AccountCardWrapper } from '@/app/Account/components/AccountCardWrapper';
import { AccountIcon } from '@/app/Account/components/AccountIcon';
import {
  fundAccountButtons,
  tradeAccountOptionButtons,
  tradeAccountSwapButtons,
} from '@/app/Account/components/accountButtons';
import { type AccountIconName, accountIcons } from '@/app/Account/components/accountIcons';
import { CurrencySwitch } from '@/app/Account/components/CurrencySwitch';
import { DataItem } from '@/app/Account/components/DataItem';
import { FunctionButtons } from '@/app/Account/components/FunctionButtons';
import { AmountText, RecordCard } from '@/app/Account/components/RecordCard';
import { showRiskAssessmentAlert } from '@/app/Account/components/riskAssessmentAlert';
import { FromTo } from '@/app/Account/money/payment/FromTo';
import { ErrorTips } from '@/app/Account/TradeAccount/ErrorTips';
import { ExpandToggle } from '@/app/Account/TradeAccount/ExpandToggle';
import { LoggedInAccountSelect } from '@/app/Account/TradeAccount/LoggedInAccountSelect';
import { TotalAssets } from '@/app/Account/TradeAccount/TotalAssets';
import { Button } from '@/components/Button';
import { StateMark } from '@/components/StateMark';
import { Toast } from '@/components/Toast';
import type { Currency } from '@/config/currencies';
import type { CapitalAccountRecord } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { sleepMs } from '@/utils/sleep';
import { Example, Examples } from '../Example';

/**
 * Passed to the alert at the end of the section. `as const` keeps each value as a literal:
 * otherwise 'ACCEPT' and 'C4' would widen to plain strings, which don't fit a type that lists its
 * permitted values.
 */
const decided = { allow: true, operation: 'ACCEPT', level: 'C4', failureTime: '2027-03-02' } as const;

/**
 * Most amounts are passed as finished text, such as 12,345,678,901.00, so their separators and
 * decimals are not the widgets' work. `CurrencyFunds` is the exception and gets numbers such as
 * 1234567.8. Its record has only four fields and is cast through `unknown`, so the type checker
 * will not complain if the widget starts to read another one: add that field here by hand.
 */
export function Section() {
  // Belongs to `CurrencySwitch` alone. `FromTo` has its currency fixed as HKD, so a switch leaves
  // it as it is.
  const [currency, setCurrency] = useState<Currency>('CNY');
  // One flag serves both the eye of the first `AssetDisplay` and the `ExpandToggle` further down,
  // so a press on either changes both. The second `AssetDisplay` gets neither the flag nor a
  // handler. Give the toggle a state of its own if the two ever have to be seen apart.
  const [isExpanded, setExpanded] = useState(false);
  // The function buttons come from the app's own tables, so a change there shows up here. The swap
  // table loses its first entry through `slice(1)`, and each example's name counts what is left.
  // The index can serve as key because the three groups keep their order. The handler of
  // `ErrorTips` returns the promise of `sleepMs(2000)`, which lets the widget know when loading
  // ends.
  return (
    <Examples>
      <Example name="AccountIcon">
        <Icons />
      </Example>
      <Example name="AccountCardWrapper, CurrencySwitch, DataItem">
        <AccountCardWrapper header={<AccountIcon name="accountHolder" size={16} color="#fff" />}>
          <CurrencySwitch value={currency} onChange={setCurrency} />
          <View style={styles.row}>
            <DataItem label="现金余额" value="12,345,678,901.00" />
            <DataItem label="盈亏" value="-1,234.50" valueColor="#00B89A" showInfoIcon />
            <DataItem label="期权" badge={{ text: '去开通' }} />
          </View>
        </AccountCardWrapper>
      </Example>
      <Example name="TotalAssets">
        <TotalAssets
          accountDetail={{ partyName: 'trs800101' }}
          list1={[{ title: '净资产', value: '1,234,567.89' }]}
          list2={[{ title: '冻结资金', value: '0.00' }]}
        />
      </Example>
      <Example name="LoggedInAccountSelect">
        <LoggedInAccountSelect options={[]} />
      </Example>
      <Example name="FromTo">
        <FromTo
          from={{ type: 'capital' }}
          to={{ type: 'tradeAccount', moduleType: 'SWAP', tag: '800101-01' }}
          currency="HKD"
        />
      </Example>
      <Example name="CapitalTiles">
        <CapitalTiles />
      </Example>
      <Example name="AssetDisplay: with a plain eye, without currencies">
        <AccountCardWrapper header={null}>
          <AssetDisplay
            amount="12,345,678,901.00"
            isVisible={isExpanded}
            onToggleVisibility={() => setExpanded(!isExpanded)}
          />
          <AssetDisplay label="净资产" amount="1,234.50" showCurrencySwitch={false} />
        </AccountCardWrapper>
      </Example>
      <Example name="CurrencyFunds: a currency without a picture">
        <CurrencyFunds
          account={
            { currency: 'EUR', asset: 1234567.8, balance: 1234567.8, frozenFund: 0 } as unknown as CapitalAccountRecord
          }
          isVisible
          flagEmoji="€"
        />
      </Example>
      <Example name="AssetContent, BottomContent">
        <AccountCardWrapper header={null}>
          <AssetContent
            icon="hongKongLong"
            title="港币资金"
            subTitle="12,345,678,901.00"
            fieldList={[
              { label: '现金金额', value: '12,345,678,900.00' },
              { label: '冻结资金', value: '1.00' },
            ]}
          />
        </AccountCardWrapper>
      </Example>
      {[fundAccountButtons, tradeAccountSwapButtons.slice(1), tradeAccountOptionButtons].map((items, index) => (
        <Example key={index} name={`FunctionButtons, ${items.length}`}>
          <FunctionButtons items={items} onItemPress={({ name }) => Toast.show(name)} />
        </Example>
      ))}
      <Example name="ErrorTips: a press loads for two seconds; ExpandToggle">
        <AccountCardWrapper header={null}>
          <ErrorTips message="资金数据获取失败，请联系客户经理" onPress={() => sleepMs(2000)} />
          <ExpandToggle isExpanded={isExpanded} onToggle={() => setExpanded(!isExpanded)} />
        </AccountCardWrapper>
      </Example>
      <Example name="RecordCard">
        <RecordCard
          title="申请单票额度"
          right={<StateMark text="已拒绝" color="rgb(234, 83, 80)" />}
          fields={[{ label: '拒绝理由', value: '该证券近期波动较大，且账户对同一行业的持仓已接近上限，暂不提高额度' }]}
        />
        <RecordCard
          title="货币划转"
          right={<AmountText text="-12,345,678,900.00 CNY" />}
          fields={[
            { label: '划出金额', value: '12,345,678,900.00 HKD' },
            { label: '到账金额', value: '10.00 USD' },
            { label: '手续费', value: '0.00 CNY' },
            { label: '申请时间', value: '2026-03-09 10:00:00' },
          ]}
        />
      </Example>
      <Example name="showRiskAssessmentAlert">
        <Button
          title="风险测评"
          type="secondary"
          onPress={() =>
            void showRiskAssessmentAlert({ info: decided, result: 'withVerdict', onRetest: () => Toast.show('测评') })
          }
        />
      </Example>
    </Examples>
  );
}

/**
 * Goes through the icon table itself, so a new icon appears without a change here. The cast is
 * needed because `Object.keys` is typed to return plain strings, while `AccountIcon` takes the
 * known names.
 */
function Icons() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.icons, { backgroundColor: colors.background }]}>
      {(Object.keys(accountIcons) as AccountIconName[]).map((name) => (
        <View key={name} style={styles.icon}>
          <AccountIcon name={name} />
          <Text style={[styles.name, { color: colors.textTertiary }]}>{name}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * A width of 25% puts four icons in a row, and wrapping moves the fifth to the next one. The gap
 * is set for rows only: with a gap between columns as well, four icons would need more than 100%
 * and just three would fit.
 */
const styles = StyleSheet.create({
  icons: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12, paddingVertical: 12 },
  icon: { alignItems: 'center', gap: 4, width: '25%' },
  name: { fontSize: 10 },
  row: { flexDirection: 'row', marginTop: 12 },
});
