import { create } from 'zustand';
import { useAccountStore } from '@/stores/account';

interface ExpandableStore {
  isExpanded: boolean;
  toggle: () => void;
  setExpanded: (isExpanded: boolean) => void;
  reset: () => void;
}

/** Whether the cards of trade accounts show all their figures. Shared by all accounts, and not stored. */
export const useExpandableStore = create<ExpandableStore>((set) => ({
  isExpanded: false,
  toggle: () => set(({ isExpanded }) => ({ isExpanded: !isExpanded })),
  setExpanded: (isExpanded) => set({ isExpanded }),
  reset: () => set({ isExpanded: false }),
}));

/** Shows the swaps of the selected account again, as after the start. */
export const resetShownBusiness = () => useAccountStore.getState().accountStoreUpdateState('shownBusiness', 'SWAP');
