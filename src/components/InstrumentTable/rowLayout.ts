import { PixelRatio } from 'react-native';

/** The same for every row. A customer who has chosen a larger font gets higher ones. */
export const rowHeight = () => 58 * Math.max(1, PixelRatio.getFontScale());

/**
 * Tells a list where its rows are. Left to measure them, a browser doesn't notice that rows have changed places, and the
 * list then mistakes which of them are in sight.
 */
export const rowLayout = (_rows: unknown, index: number) => ({
  length: rowHeight(),
  offset: index * rowHeight(),
  index,
});
