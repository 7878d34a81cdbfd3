import type { Bank } from '@/services/http/api/bankCards';

/** The banks whose code or one of whose names contains the text. The server may omit names. */
export function findBanks(banks: readonly Bank[], text: string): readonly Bank[] {
  const wanted = text.toLowerCase();
  return banks.filter(({ strBankCode, bankEnName, bankSimplifiedName, bankTraditionalName }) =>
    [strBankCode, bankEnName, bankSimplifiedName, bankTraditionalName].some((name) =>
      String(name ?? '')
        .toLowerCase()
        .includes(wanted),
    ),
  );
}
