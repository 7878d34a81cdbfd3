import { useGlobalStore } from '@/stores/global';

/**
 * For the labels of an account's figures: on the dark theme's cards, the colour of other secondary texts has too little
 * contrast.
 */
export const useLabelColor = (): string =>
  useGlobalStore(({ theme, colors }) => (theme === 'dark' ? colors.common800 : colors.common600));
