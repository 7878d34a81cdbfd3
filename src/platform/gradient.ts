import type { ViewStyle } from 'react-native';

/** A background that changes from one colour to the other. Costs no more than a plain one, unlike a view of its own. */
export const gradientBackground = (direction: 'to right' | 'to bottom', from: string, to: string): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(${direction}, ${from}, ${to})`,
});
