import { type Bank, getBankListApi } from '@/services/http/api/bankCards';
import { getListInstrumentApi } from '@/services/http/api/market';
import { latestOnly } from '@/services/http/latestOnly';
import type { AppSlice } from './types';

export interface DictionariesSlice {
  bankList: Bank[];
  /** The banks by `bankEnName`, under which other records name them. */
  bankMap: Record<string, Bank | undefined>;
  bankLoading: boolean;
  getBankListHandle: () => Promise<void>;
  /** Display names by instrument id. */
  instrumentMap: Record<string, string | undefined>;
  getInstrumentMapHandle: () => Promise<void>;
}

const loadBanks = latestOnly((_: undefined, options) => getBankListApi(options));
const loadInstruments = latestOnly((_: undefined, options) => getListInstrumentApi(options));

export const createDictionariesSlice: AppSlice<DictionariesSlice> = (set) => ({
  bankList: [],
  bankMap: {},
  bankLoading: false,
  getBankListHandle: async () => {
    set({ bankLoading: true });
    const result = await loadBanks(undefined);
    if (!result) return; // the loading flag now belongs to the newer call, or to the reset at logout
    set({ bankLoading: false });
    const bankList = result.data;
    if (!Array.isArray(bankList)) return;
    set({ bankList, bankMap: Object.fromEntries(bankList.map((bank) => [bank.bankEnName, bank])) });
  },

  instrumentMap: {},
  getInstrumentMapHandle: async () => {
    const names = (await loadInstruments(undefined))?.data;
    if (names) set({ instrumentMap: names });
  },
});
