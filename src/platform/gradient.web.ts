/*
 * Builds the phone's gradient string under `backgroundImage`, the style name that browsers know.
 */
import type { gradientBackground as phoneBackground } from './gradient';

export const gradientBackground: typeof phoneBackground = (direction, ...colors) =>
  ({ backgroundImage: `linear-gradient(${direction}, ${colors.join(', ')})` }) as object;
