/*
 * Holds the form and submission shared by both screens that transfer money into a trade account.
 * Each render derives currency, mistakes and margin options from the form values and the account,
 * so a choice that no longer fits is ignored without being erased. Capital balances and the
 * financing calculation are handed to the payment as figures, and a submission waits for them
 * before the password is asked for. The screens supply the account, the business, the password
 * request and the fields for choosing them.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import type { AccountBusinessType } from '@/config/accountTypes';
import { type Currency, CurrencyText, capitalAccountName } from '@/config/currencies';
import type { TradePasswordRequest } from '@/features/tradePassword/askTradePassword';
import { goToCapitalTransferLogScreen } from '@/navigation/goTo';
import type { Routes } from '@/navigation/routes';
import { transferToTradeAccountApi } from '@/services/http/api/capital';
import { accountTitle, type SelectedTradeAccount } from '@/stores/account';
import { formatMoney, isPositive, readDecimal } from '@/utils/number';
import { useLatest } from '@/utils/useLatest';
import { settlementObstacle } from '../../components/obstacles';
import { CurrencyList } from '../CurrencyList';
import { AccountTransferDisplay } from '../payment/AccountTransferDisplay';
import { amountMistake } from '../payment/amounts';
import { CurrencyPicker } from '../payment/CurrencyPicker';
import { PaymentAmountInput } from '../payment/PaymentAmountInput';
import { PaymentPage } from '../payment/PaymentPage';
import { usePayment } from '../payment/usePayment';
import { currenciesOf, currencyFor, hasOwnMargin } from '../tradeAccountRules';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { MarginBlock, MarginTips } from './MarginBlock';
import { QuotaPanel } from './QuotaPanel';
import { transferInBody } from './transfer';
import { useFinancingQuota } from './useFinancingQuota';
import type { TransferForm } from './useTransferForm';

interface TransferPageProps {
  testID: string;
  form: TransferForm;
  /** The receiving trade account; undefined until its details are loaded. */
  account?: SelectedTradeAccount;
  business?: AccountBusinessType;
  /** The currencies of the shown capital balances, in their order on the card. */
  shownBalances?: readonly Currency[];
  password: TradePasswordRequest;
  /** The parameters of the log that the header opens. */
  records?: Routes['CapitalTransferLog'];
  /** The parameters of the log that the result page opens; by default all transfers. */
  resultRecords?: Routes['CapitalTransferLog'];
  /** The name of the amount in validation messages. */
  amountName: string;
  /** The fields for account and business. */
  children: ReactNode;
}

/**
 * Shown when a submission that wanted financing ends up without a calculated quota.
 */
const QUOTA_FAILED = '融资额度测算失败，已取消同步发起融资额度申请，请确认后重新提交';

const BALANCES: readonly Currency[] = ['CNY', 'HKD', 'USD'];

/** Transfers money from a capital account into a trade account. */
export function TransferPage({
  testID,
  form,
  account,
  business,
  shownBalances = BALANCES,
  password,
  records = {},
  resultRecords = {},
  amountName,
  children,
}: TransferPageProps) {
  const navigation = useNavigation();
  const capital = useCapitalAccounts();
  const { balanceIn } = capital;
  const { amount, isMargin, isQuotaSynced } = form.values;
  // Undefined until the account is loaded, which hides the currency and amount fields. A choice
  // that isn't offered falls back: with HKD chosen and business OPTION, the result is CNY.
  const currency = account && currencyFor(account, business, form.values.currency);
  // The limit is the capital balance in the transfer currency, so choosing another currency checks
  // the same amount against another balance.
  const { firstMistake, mistakeIn } = form.check({
    amount: amountMistake(amount, {
      missing: `${amountName}不能为空`,
      maximum: currency && balanceIn(currency),
      tooMuch: `${amountName}不能大于可划转金额`,
      zero: '划转金额不能为0',
    }),
  });
  const hasMargin = account !== undefined && hasOwnMargin(account, business);
  // The stored tick alone isn't enough. It survives a change of business, so under OPTION it may
  // still be set while hasMargin is false, and then no quota is requested or awaited.
  const isQuotaWanted = hasMargin && isQuotaSynced;
  const financing = useFinancingQuota({
    account,
    currency,
    amount,
    isWanted: isQuotaWanted,
    // Clears just the financing tick; the money still goes to the margin if that is ticked.
    onFailure: () => form.change({ isQuotaSynced: false }),
  });
  // Lets the check in submit read the quota of a later render. The plain value would stay the one
  // from the moment of the press, which may belong to the previous amount or be missing.
  const latestQuota = useLatest(financing.quota);
  // A typed mistake comes before one of the capital account, and it is also passed separately. The
  // limit counts as known only if the balance reads as a number; a missing balance is not treated
  // as 0.
  const payment = usePayment('transferIn', {
    mistake: firstMistake ?? (currency && capital.mistakeIn(currency)),
    typedMistake: firstMistake,
    figures: [capital, financing],
    isLimitKnown: currency && readDecimal(balanceIn(currency)) !== null,
  });

  const submit = () => {
    // Also narrows the types for the closures below, which run later.
    if (!account?.partyCode || !business || !currency) return;
    // Built at the press, so the request carries the amount and ticks that were on screen then,
    // even if the form changes while the figures load.
    const body = transferInBody({
      ...{ amount, currency, business, account, isMargin, isQuotaSynced },
      payerId: capital.accountIn(currency)?.partyId ?? '',
    });
    const options = { account: account.partyCode };
    payment.submit({
      // isQuotaWanted keeps its value from the press. When the calculation fails, onFailure clears
      // the tick in the form, but this closure still sees true and no quota, so the transfer stops
      // with the message instead of continuing without the financing. The settlement check comes
      // second, and only if the quota is there or wasn't wanted.
      findObstacle: () => (isQuotaWanted && !latestQuota() ? QUOTA_FAILED : settlementObstacle(account.partyId)),
      password,
      // The proof from the password step is added to the account code at sending time, because it
      // doesn't exist at the press.
      send: (proof) => transferToTradeAccountApi(body, { ...options, ...proof }),
      // The transfer can succeed while the financing request fails; the response's error then
      // becomes a notice.
      noticeIn: ({ financingQuotaError }) => financingQuotaError,
      result: {
        title: '货币划转申请已提交',
        contentList: [
          { title: '划入账户', value: accountTitle(account) },
          { title: '划出账户', value: capitalAccountName(currency) },
          { title: '划出金额', value: formatMoney(amount, currency, 'truncate') },
        ],
        linkText: '货币划转记录',
        linkName: 'CapitalTransferLog',
        linkParams: resultRecords,
      },
    });
  };

  return (
    <PaymentPage
      testID={testID}
      title="货币划转"
      recordsLabel="查看货币划转记录"
      onOpenRecords={() => goToCapitalTransferLogScreen(navigation, records)}
      payment={payment}
      capital={capital}
      buttonTitle="申请划转"
      disabled={!business || !isPositive(amount) || Boolean(mistakeIn('amount'))}
      onSubmit={submit}
    >
      <FormCard>
        {currency && <AccountTransferDisplay currency={currency} direction="capital-to-trade" />}
        {children}
        {account && currency && (
          <>
            <FormRow label="到账账户">
              <CurrencyPicker
                value={currency}
                onChange={(chosen) => form.change({ currency: chosen })}
                currencies={currenciesOf(account, business)}
                labelOf={(one) => `${CurrencyText[one]}账户`}
              />
            </FormRow>
            <FormRow label="划转金额" mistake={mistakeIn('amount')}>
              <PaymentAmountInput
                testID={`${testID}.input.amount`}
                placeholder="请输入金额"
                value={amount}
                onChange={(typed) => form.change({ amount: typed })}
                currency={currency}
              />
            </FormRow>
          </>
        )}
        {hasMargin && <MarginBlock {...{ isMargin, isQuotaSynced }} onChange={form.change} />}
        {isQuotaWanted && <QuotaPanel {...financing} currency={currency} marginCurrency={account.swapMarginCurrency} />}
      </FormCard>
      <FormCard title="当前资金账户余额">
        <CurrencyList
          list={shownBalances.map((one) => ({
            currency: one,
            label: `${CurrencyText[one]}可划转`,
            content: formatMoney(balanceIn(one), one, 'truncate'),
          }))}
        />
      </FormCard>
      {hasMargin && <MarginTips />}
    </PaymentPage>
  );
}
