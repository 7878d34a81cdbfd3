/*
 * Holds the first two steps of a deposit, both built from `DepositPage` and `ChoiceRow`.
 * `SaveCapital` lists the currencies and checks the chosen one against the capital accounts before
 * going on. `SaveCapitalType` takes that currency from the route and passes it to the page with
 * the receiving accounts.
 */
import { useNavigation } from '@react-navigation/native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { Toast } from '@/components/Toast';
import { Currency, CurrencyLongImageMap, CurrencyText } from '@/config/currencies';
import { goToCollectionBankScreen, goToSaveCapitalTypeScreen } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { ChoiceRow } from './ChoiceRow';
import { DepositPage } from './DepositPage';

/** The first step of a deposit: its currency. */
export function SaveCapital() {
  const navigation = useNavigation();
  const { mistakeIn, hasFailed, reload } = useCapitalAccounts();
  // Goes on if the accounts allow this currency, otherwise says why not. If the accounts failed to
  // load, the press also starts a new attempt. The customer stays here and can press again once it
  // succeeds.
  const choose = (currency: Currency) => {
    const mistake = mistakeIn(currency);
    if (!mistake) return goToSaveCapitalTypeScreen(navigation, { currency });
    Toast.info(mistake);
    if (hasFailed) void reload();
    return undefined;
  };
  return (
    <DepositPage heading="选择存入币种">
      {Object.values(Currency).map((currency) => (
        <ChoiceRow
          key={currency}
          icon={<CurrencyIcon picture={CurrencyLongImageMap[currency]} height={24} />}
          title={`存入${CurrencyText[currency]} (${currency})`}
          onPress={() => choose(currency)}
        />
      ))}
    </DepositPage>
  );
}

/**
 * The second step: the method of payment. The next page replaces it, so going back from there leads to the choice of
 * the currency.
 */
export function SaveCapitalType() {
  const navigation = useNavigation();
  // Not checked again here: `choose` opens this step after `mistakeIn` found nothing wrong.
  const { currency } = useRoute<'SaveCapitalType'>().params;
  return (
    <DepositPage heading="选择入金方式">
      <ChoiceRow
        title="网银汇款"
        description="网银转账至券商银行账户"
        onPress={() => goToCollectionBankScreen(navigation, { currency }, true)}
      />
    </DepositPage>
  );
}
