/*
 * Shows the account's funds, takes a direction and an amount, and previews what the funds would
 * become. Two currencies meet here: the figures and previews use the account's, while the typed
 * amount, the check of the maximum and the request use the margin's. Direction and amount are
 * combined into one `change` on each render, and the preview, the check and the request all derive
 * from it, so they can't disagree.
 */
import { useState } from 'react';
import { FieldsCard } from '@/components/FieldsCard';
import { SegmentedControl } from '@/components/SegmentedControl';
import { SendingPage } from '@/components/SendingPage';
import { Toast } from '@/components/Toast';
import { formatAmount, formatMoney } from '@/utils/number';
import { LabelledField } from '../../components/LabelledField';
import { NotedLabel } from '../../components/NotedLabel';
import { TipsCard } from '../../components/Tips';
import { usePageAccount } from '../../components/usePageAccount';
import { RATE_MISSING, useExchangeRate } from '../../money/useExchangeRate';
import { valueIn } from '../../TradeAccount/Card/fundFigures';
import { AmountField } from '../AmountField';
import { financingChange } from '../operations';
import { useApplication } from '../useApplication';
import { appliedAmount, exceedsReducible, type FinancingChange, figureAfter } from './financing';

/**
 * Shared by the tip that appears while typing and the toast on a press, so both give the same
 * reason.
 */
const TOO_MUCH = '超出可减少的融资额度范围';
/**
 * `as const` keeps the values as the literals 'add' and 'reduce'; widened to string they would no
 * longer match the state that `setDirection` accepts.
 */
const DIRECTIONS = [
  { label: '增加额度', value: 'add' },
  { label: '减少额度', value: 'reduce' },
] as const;

/**
 * The application to raise or lower the financing. The amount is typed in the margin's currency; the figures are in the
 * account's currency.
 */
export function ApplyForCreditLimit() {
  const { partyName, accountCurrency, swapMarginCurrency, swapFundDetail } = usePageAccount();
  // Undefined funds leave each figure below undefined, so that an account with a `tips` reason
  // doesn't look like one whose amounts are 0.
  const funds = swapFundDetail?.tips ? undefined : swapFundDetail; // `tips` is the reason why there are no figures
  const [direction, setDirection] = useState<FinancingChange['direction']>('add');
  const [amount, setAmount] = useState('');
  const application = useApplication(financingChange);
  // Needed for the previews only. At a rate of 7.1, a typed 100 moves the previewed figures by
  // 710, while the request still carries 100.
  const { rate, isMissing } = useExchangeRate({
    affectedModule: 'FINANCING_QUOTA',
    from: swapMarginCurrency,
    to: accountCurrency,
  });

  const change = { direction, amount };
  // Both limits are read in the margin's currency, like the typed amount, so this check works
  // without a rate. Unlike in `figure`, a missing amount must not become 0 here: a balance of 0
  // would refuse every reduction, whereas a missing one leaves the decision to the server.
  const isTooMuch = exceedsReducible(change, {
    financing: valueIn(funds?.financingAmount, swapMarginCurrency),
    balance: valueIn(funds?.balanceAmount, swapMarginCurrency),
  });
  /** Missing amounts count as 0 once the funds are loaded. */
  const figure = (field: 'marginAmount' | 'authorizedBalanceAmount' | 'financingAmount') =>
    funds && (valueIn(funds[field], accountCurrency) ?? 0);
  const authorized = figure('authorizedBalanceAmount');
  const financing = figure('financingAmount');
  // The same change applies to both figures. Reducing by 100 at 7.1 previews an authorized 5000 as
  // 4290 and a financing of 1000 as 290. With no amount typed the change is 0 and the preview
  // equals the present figure; without funds or a rate, `formatMoney` gets undefined.
  const after = (before: typeof financing) => formatMoney(figureAfter(before, change, rate), accountCurrency);

  // The first obstacle wins and ends the press with its toast, so the order decides which message
  // the customer sees. The currency check also narrows the type, since the request needs a defined
  // currency. A missing rate is no obstacle here, because the request doesn't use it.
  const press = () => {
    if (!amount) Toast.show('请输入变动额度');
    else if (isTooMuch) Toast.show(TOO_MUCH);
    else if (!swapMarginCurrency) Toast.fail('账户信息获取失败，请稍后重试');
    else void application.submit({ currency: swapMarginCurrency, applyAmount: appliedAmount(change) });
  };
  return (
    <SendingPage title={financingChange.title} sending={application} onSubmit={press}>
      <FieldsCard
        list={[
          { label: '账户信息', value: partyName },
          {
            label: <NotedLabel text="账户币种" note="当前账户信息展示为账户币种统一处理后的资金信息" />,
            value: accountCurrency ?? '--',
          },
          { label: '保证金', value: formatAmount(figure('marginAmount')) },
          { label: '授权购买力', value: formatAmount(authorized) },
          { label: '融资额度', value: formatAmount(financing) },
        ]}
      />
      <FieldsCard
        title="申请授权购买力"
        list={[
          {
            type: 'custom',
            content: (
              <LabelledField label="操作类型">
                <SegmentedControl widthType="percent" options={DIRECTIONS} value={direction} onChange={setDirection} />
              </LabelledField>
            ),
          },
          {
            type: 'custom',
            content: (
              <LabelledField label="变动额度">
                <AmountField value={amount} onChange={setAmount} currency={swapMarginCurrency} />
              </LabelledField>
            ),
          },
        ]}
      />
      <TipsCard
        lines={[
          isTooMuch && { problem: TOO_MUCH },
          '*授权购买力最多可调整为保证金的4倍，若超过则需平台审核，具体额度以平台审核为准。',
          '申请通过后',
          `授权金额将变更为 ${after(authorized)}`,
          `融资额度将变更为 ${after(financing)}`,
          isMissing && { problem: RATE_MISSING },
        ]}
      />
    </SendingPage>
  );
}
