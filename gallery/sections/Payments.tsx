/*
 * Shows the parts of the payment pages with fixed sample data. The form in the middle is partly
 * live: `Section` holds currency, amount and business as state and hands each to its field
 * together with the setter. The transfer displays, the quota panel and the currency list get
 * constants, so they stay the same whatever is chosen in the form.
 */
import { useState } from 'react';
import { NotedLabel } from '@/app/Account/components/NotedLabel';
import { CurrencyList } from '@/app/Account/money/CurrencyList';
import { AccountTransferDisplay } from '@/app/Account/money/payment/AccountTransferDisplay';
import { CurrencyPicker } from '@/app/Account/money/payment/CurrencyPicker';
import { PaymentAmountInput } from '@/app/Account/money/payment/PaymentAmountInput';
import { ButtonSwitch } from '@/app/Account/money/transferIn/ButtonSwitch';
import { QuotaPanel } from '@/app/Account/money/transferIn/QuotaPanel';
import { FormCard } from '@/components/FormCard';
import { FormRow } from '@/components/FormRow';
import { Link } from '@/components/Link';
import { BUSINESSES } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { Amount } from '@/services/http/api/records';
import { Example, Examples } from '../Example';

/**
 * The mistake under the amount is a fixed text. It stays when the amount is changed to one below
 * the balance of 1000, because nothing here compares the two.
 */
export function Section() {
  // Shared by two rows: the picker changes it, and the amount input receives it as its currency.
  // The quota panel doesn't follow, since its USD and CNY are written out.
  const [currency, setCurrency] = useState<Currency>('HKD');
  // Twelve digits before the decimal point, to see whether a long amount fits its row.
  const [amount, setAmount] = useState<Amount>('999999999999.99');
  // Must equal the `value` of an option in the first switch, `SWAP` or `OPTION`. The second switch
  // gets no value, and its single option is disabled, so its handler is empty.
  const [business, setBusiness] = useState('SWAP');
  return (
    <Examples>
      <Example name="AccountTransferDisplay">
        <FormCard>
          <AccountTransferDisplay currency="CNY" direction="capital-to-trade" />
          <AccountTransferDisplay currency="USD" direction="trade-to-capital" moduleType="OPTION" />
          <AccountTransferDisplay
            currency="HKD"
            direction="capital-to-bank"
            bankName="远航国际商业银行（香港）有限公司"
          />
        </FormCard>
      </Example>
      <Example name="FormCard, FormRow and the fields of a payment">
        <FormCard title="提取资金" titleExtra={<Link>添加银行卡</Link>} extra={<Link>提取资金记录</Link>}>
          <FormRow label="交易账户" labelWidth={120} required value="trs800101" />
          <FormRow label="提取币种">
            <CurrencyPicker value={currency} onChange={setCurrency} />
          </FormRow>
          <FormRow label="账户类型">
            <ButtonSwitch
              option={[
                { value: 'SWAP', ...BUSINESSES.SWAP },
                { value: 'OPTION', ...BUSINESSES.OPTION },
              ]}
              value={business}
              onChange={setBusiness}
            />
          </FormRow>
          <FormRow label="划转方式">
            <ButtonSwitch
              option={[{ value: 1, label: '不可选', color: '#15C6DA', disabled: true }]}
              onChange={() => {}}
            />
          </FormRow>
          <FormRow label="提取金额" mistake="提取金额不能大于最大可提预估金额">
            <PaymentAmountInput
              value={amount}
              onChange={setAmount}
              currency={currency}
              all={{ balance: 1000, label: '填入全部', testID: 'all' }}
            />
          </FormRow>
          <QuotaPanel
            isLoading={false}
            currency="USD"
            marginCurrency="CNY"
            quota={{ leverageRatio: 4, fxRate: 7.12345, referenceFinancingAmount: 3000 }}
          />
        </FormCard>
      </Example>
      <Example name="CurrencyList">
        <FormCard title="没有分隔线" showBorder={false}>
          <CurrencyList
            list={[
              { currency: 'CNY', label: '人民币可提', content: '9,876,543,210.98 CNY' },
              { currency: 'USD', label: <NotedLabel text="美元可提" note="说明" />, content: '0.00 USD' },
            ]}
          />
        </FormCard>
      </Example>
    </Examples>
  );
}
