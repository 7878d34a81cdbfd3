import type { ViewStyle } from 'react-native';

export type GradientDirection = 'to right' | 'to bottom' | 'to top' | 'to top right';

/**
 * A linear gradient as background; a colour may have a position: `#fff 80%`. As cheap as a plain colour, unlike a
 * separate gradient view.
 */
export const gradientBackground = (direction: GradientDirection, ...colors: string[]): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(${direction}, ${colors.join(', ')})`,
});
