import { useGlobalStore } from '@/stores/global';

/** For secondary lines that people have to read: the palette's colours for such texts are too faint in one theme or the other. */
export const useQuietColor = (): string => useGlobalStore((state) => state.colors.common600);
