import { useGlobalStore } from '@/stores/global';

/** The colour of secondary texts. The palette's own colours for them have too little contrast in one of the themes. */
export const useQuietColor = (): string => useGlobalStore((state) => state.colors.common600);
