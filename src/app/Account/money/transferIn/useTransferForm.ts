import { useForm } from '@/components/hooks/useForm';
import type { AccountBusinessType } from '@/config/accountTypes';
import type { Currency } from '@/config/currencies';
import type { Amount } from '@/services/http/api/records';

interface TransferValues {
  /** Of the receiving trade account, where it is chosen on the page. */
  partyCode?: string;
  businessType?: AccountBusinessType;
  /** The currency of the account until another one is chosen. */
  currency?: Currency;
  amount: Amount;
  isMargin: boolean;
  isQuotaSynced: boolean;
}

const noTicks = { isMargin: false, isQuotaSynced: false };

/** What the customer has entered. What the chosen account makes of it is worked out from these values at each render. */
export function useTransferForm() {
  const form = useForm<TransferValues>({ amount: '', ...noTicks });
  return {
    ...form,
    chooseAccount: (partyCode: string) => form.change({ partyCode, currency: undefined, ...noTicks }),
    chooseBusiness: (businessType: AccountBusinessType) =>
      form.change({ businessType, ...(businessType === 'OPTION' && { currency: 'CNY' }) }),
  };
}

export type TransferForm = ReturnType<typeof useTransferForm>;
