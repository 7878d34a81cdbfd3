/*
 * Seeds two stores while the module loads, then draws whole screens, most of them in a box of
 * fixed height. The exchange record isn't a screen: `toTrsCard` turns a sample row into the props
 * of a `RecordCard`, so the conversion is shown along with the card.
 */
import { RecordCard } from '@/app/Account/components/RecordCard';
import { TrsExchangeScreen } from '@/app/Account/money/exchange/TrsExchangeScreen';
import { toTrsCard } from '@/app/Account/money/logs/ExchangeLog';
import { ContractEditTradePassword } from '@/app/AccountSafety/EditPassword/ContractEditTradePassword';
import { InitScreen } from '@/app/InitScreen';
import { QuickTest, TranslationTest } from '@/app/My/testPages';
import { NotFoundScreen } from '@/app/NotFoundScreen';
import type { TransferRow } from '@/services/http/api/capital';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { Example, Examples } from '../Example';

// The function form keeps the other fields of `userInfo`, which another section may have set.
useAppStore.setState(({ userInfo }) => ({ userInfo: { ...userInfo, username: '13800138000' } }));

// One amount is a number and the other a text, so both forms get displayed.
useAccountStore.setState({ trsAccountDetail: { swapFundDetail: { available: { CNY: 1234567.89, HKD: '0.5' } } } });

/**
 * The cast is needed because only some fields are given. The amounts fit the rate: 1000 × 0.12835
 * = 128.35. `comment` holds a rate with more digits.
 */
const exchange = {
  approvalStatus: 'REVIEWED',
  transferOutCapitalAccountCurrency: 'HKD',
  transferInCapitalAccountCurrency: 'USD',
  transferOutAmount: 1000,
  transferInAmount: '128.35',
  fxRate: 0.12835,
  comment: '0.12834567',
} as TransferRow;

/** Pages that can't be reached in the app. */
export const Section = () => (
  <Examples>
    <Example name="InitScreen" height={240}>
      <InitScreen />
    </Example>
    <Example name="NotFoundScreen" height={240}>
      <NotFoundScreen />
    </Example>
    <Example name="ContractEditTradePassword" height={480}>
      <ContractEditTradePassword />
    </Example>
    <Example name="QuickTest" height={40}>
      <QuickTest />
    </Example>
    <Example name="TranslationTest">
      <TranslationTest />
    </Example>
    <Example name="TrsExchangeScreen" height={760}>
      <TrsExchangeScreen />
    </Example>
    <Example name="TrsExchangeLogScreen: a record">
      <RecordCard {...toTrsCard(exchange)} />
    </Example>
  </Examples>
);
