import type { gradientBackground as phoneBackground } from './gradient';

export const gradientBackground: typeof phoneBackground = (direction, from, to) =>
  ({ backgroundImage: `linear-gradient(${direction}, ${from}, ${to})` }) as object;
