import { useRef } from 'react';
import { useForm } from '@/components/hooks/useForm';
import { READING_MS, useIsRead } from '@/components/hooks/useIsRead';
import { Toast } from '@/components/Toast';
import { type Currency, CurrencyText } from '@/config/currencies';
import { addCapitalTransferApi } from '@/services/http/api/capital';
import type { Amount } from '@/services/http/api/records';
import type { UpToDate } from '@/stores/realtime/useReloads';
import { chinaNow } from '@/utils/chinaTime';
import { monotonicNow } from '@/utils/monotonicTime';
import { type DecimalValue, formatMoney, readDecimal, withoutSeparators } from '@/utils/number';
import { settlementObstacle } from '../../components/obstacles';
import { amountMistake } from '../payment/amounts';
import { usePayment } from '../payment/usePayment';
import { ACCOUNTS_UNKNOWN } from '../useCapitalAccounts';
import { useExchangeRate } from '../useExchangeRate';
import { balanceAfter, type ExchangeAccount, estimate, exchangeBody } from './exchange';

/** The minimum time between two submissions, to prevent duplicates. */
const PAUSE_MS = 1500;
/** Longer than any request takes. */
const SENDING_TOAST_SECONDS = 60;

interface ExchangeOptions {
  /** The accounts to exchange between, one per currency. */
  accounts: readonly ExchangeAccount[];
  /** What can be exchanged; undefined while it is unknown. */
  balanceIn: (currency: Currency) => DecimalValue;
  /** Keeps the balances up to date. */
  source: Pick<UpToDate, 'freshness' | 'reload'>;
  /** Rounds the published rate; by default it is used as it is. */
  toRate?: (published: number | undefined) => number | undefined;
  /** Shown as a toast while the exchange is being sent. */
  sendingText?: string;
}

/** The form of an exchange: its rules, its results and its submission. The pages only differ in their layout. */
export function useExchange({
  accounts,
  balanceIn,
  source,
  toRate = (published) => published,
  sendingText,
}: ExchangeOptions) {
  const tooSoonUntil = useRef(Number.NEGATIVE_INFINITY);
  const form = useForm({ from: 'HKD' as Currency, to: 'USD' as Currency, amount: '' as Amount });
  const { from, to, amount } = form.values;
  const conversion = useExchangeRate({ affectedModule: 'CURRENCY_EXCHANGE', from, to });
  const rate = toRate(conversion.rate);
  const isRateRead = useIsRead(rate);
  const exchange = { from, to, amount, rate };
  const received = estimate(exchange);

  const partyId = accounts[0]?.partyId ?? '';
  const exchangeable = readDecimal(withoutSeparators(balanceIn(from)));
  const isTooMuch = exchangeable !== null && readDecimal(amount)?.gt(exchangeable) === true;
  const { firstMistake, mistakeIn } = form.check({
    amount: amountMistake(amount, { missing: '兑换金额不能为空', zero: '兑换金额不能小于或等于0' }),
    to: from === to ? '兑出和兑入币种不能相同' : undefined,
  });

  const typedMistake = firstMistake ?? (isTooMuch ? '兑换金额超过可兑换金额' : undefined);
  const rateMistake = rate ? undefined : '参考汇率暂未公布';
  const payment = usePayment('exchange', {
    mistake: typedMistake ?? (partyId ? rateMistake : ACCOUNTS_UNKNOWN),
    typedMistake,
    figures: [source, { ...conversion, name: '参考汇率', accepted: rate, isRead: isRateRead }],
    isLimitKnown: exchangeable !== null,
  });

  const submit = () => {
    const now = monotonicNow();
    if (now < tooSoonUntil.current) return void Toast.show('请勿频繁点击');
    tooSoonUntil.current = now + PAUSE_MS;
    return payment.submit({
      findObstacle: () => settlementObstacle(partyId),
      onNewFigure: () => {
        tooSoonUntil.current = monotonicNow() + READING_MS; // a double tap still is
      },
      send: async (proof) => {
        const toast = sendingText && Toast.loading(sendingText, SENDING_TOAST_SECONDS);
        const result = await addCapitalTransferApi(exchangeBody(exchange, { accounts, today: chinaNow().date }), proof);
        if (toast) Toast.remove(toast);
        return result;
      },
      result: {
        title: '货币兑换申请已提交',
        contentList: [
          { title: '兑换方向', value: `${CurrencyText[from]} —> ${CurrencyText[to]}` },
          { title: '兑出金额', value: formatMoney(amount, from) },
          { title: '参考汇率', value: rateText(rate) },
          { title: '预计兑入', value: formatMoney(received, to) },
        ],
        linkText: '货币兑换记录',
        linkName: 'ExchangeLogScreen',
        linkParams: { partyId },
      },
    });
  };

  return {
    form,
    payment,
    submit,
    partyId,
    mistakeIn,
    /** Undefined while none is published, and until it is loaded. */
    rate,
    isRateLoading: conversion.isLoading,
    refreshRate: conversion.reload,
    /** The expected amount in the bought currency. */
    received,
    /** Null while it is unknown. */
    exchangeable,
    isTooMuch,
    balanceAfter: (currency: Currency, balance: DecimalValue) => balanceAfter(exchange, { currency, balance }),
    /** Sells what was bought. */
    swap: () => form.preset({ from: to, to: from, amount: '' }),
    chooseSold: (currency: Currency) => form.preset({ from: currency, amount: '' }),
    chooseBought: (currency: Currency) => form.change({ to: currency }),
  };
}

/** With all its decimals, and without an exponent. */
export const rateText = (rate?: number): string => readDecimal(rate)?.toFixed() ?? '--';
