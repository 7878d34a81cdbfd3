import { useGlobalStore } from '@/stores/global';

/** For the labels of an account's figures: the dark theme's card is too light for the colour of other quiet texts. */
export const useLabelColor = (): string =>
  useGlobalStore(({ theme, colors }) => (theme === 'dark' ? colors.common800 : colors.common600));
