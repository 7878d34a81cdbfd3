import { useForm } from '@/components/hooks/useForm';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { Amount } from '@/services/http/api/records';
import type { Id } from '@/utils/id';

interface TransferValues {
  /** The receiving trade account, if it is chosen on this page. */
  partyCode?: Id;
  businessType?: AccountBusinessType;
  /** Undefined until the customer chooses one: then the account's currency is used. */
  currency?: Currency;
  amount: Amount;
  isMargin: boolean;
  isQuotaSynced: boolean;
}

const noTicks = { isMargin: false, isQuotaSynced: false };

/** The customer's entries. Everything that depends on the chosen account is derived from them at each render. */
export function useTransferForm() {
  const form = useForm<TransferValues>({ amount: '', ...noTicks });
  return {
    ...form,
    chooseAccount: (partyCode: Id) => form.change({ partyCode, currency: undefined, ...noTicks }),
    chooseBusiness: (businessType: AccountBusinessType) =>
      form.change({ businessType, ...(businessType === 'OPTION' && { currency: 'CNY' }) }),
  };
}

export type TransferForm = ReturnType<typeof useTransferForm>;
