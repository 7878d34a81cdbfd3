import type { Bank } from '@/services/http/api/bankCards';

/** The banks whose code or one of whose names holds the text. The server leaves out names that a bank doesn't have. */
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
