import type { ViewStyle } from 'react-native';

export type GradientDirection = 'to right' | 'to bottom' | 'to top' | 'to top right';

/**
 * A background that changes from one colour to the next; a colour may say where it stands: `#fff 80%`. Costs no more than
 * a plain one, unlike a view of its own.
 */
export const gradientBackground = (direction: GradientDirection, ...colors: string[]): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(${direction}, ${colors.join(', ')})`,
});
