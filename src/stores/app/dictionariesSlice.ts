import { type Bank, getBankListApi } from '@/services/http/api/bankCards';
import { getListInstrumentApi } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { QuietRequest } from '@/services/http/types';
import type { AppSlice } from './types';

export interface DictionariesSlice {
  bankList: Bank[];
  /** The banks by their `bankKeyOf`, under which other records name them. */
  bankMap: Record<string, Bank | undefined>;
  bankLoading: boolean;
  getBankListHandle: (request?: QuietRequest) => Promise<void>;
  /** Display names by instrument id. */
  instrumentMap: Record<string, string | undefined>;
  getInstrumentMapHandle: (request?: QuietRequest) => Promise<void>;
}

/** The name that the customer reads, and that a new card gets. The server may omit any of them. */
export const bankNameOf = ({ strBankCode, bankEnName, bankSimplifiedName, bankTraditionalName }: Bank): string =>
  bankSimplifiedName || bankTraditionalName || bankEnName || strBankCode;

/** The English name, or what there is instead. */
export const bankKeyOf = (bank: Bank): string => bank.bankEnName || bankNameOf(bank);

const loadBanks = latestOnly((request: QuietRequest, options) => getBankListApi({ ...options, ...request }));
const loadInstruments = latestOnly((request: QuietRequest, options) =>
  getListInstrumentApi({ ...options, ...request }),
);

export const createDictionariesSlice: AppSlice<DictionariesSlice> = (set) => ({
  bankList: [],
  bankMap: {},
  bankLoading: false,
  getBankListHandle: async ({ isQuiet } = {}) => {
    set({ bankLoading: true });
    const result = await loadBanks({ isQuiet });
    if (!result) return; // the loading flag now belongs to the newer call, or to the reset at logout
    set({ bankLoading: false });
    const bankList = result.data;
    if (!Array.isArray(bankList)) return;
    set({ bankList, bankMap: Object.fromEntries(bankList.map((bank) => [bankKeyOf(bank), bank])) });
  },

  instrumentMap: {},
  getInstrumentMapHandle: async ({ isQuiet } = {}) => {
    const names = (await loadInstruments({ isQuiet }))?.data;
    if (names) set({ instrumentMap: names });
  },
});
