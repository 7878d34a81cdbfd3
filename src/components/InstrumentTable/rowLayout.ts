import { PixelRatio } from 'react-native';

/** All rows have the same height, which grows with the user's font size. */
export const rowHeight = () => 58 * Math.max(1, PixelRatio.getFontScale());

/**
 * For `getItemLayout`. In a browser a list that measures its rows doesn't notice when they change places, and then gets
 * wrong which of them are visible.
 */
export const rowLayout = (_rows: unknown, index: number) => ({
  length: rowHeight(),
  offset: index * rowHeight(),
  index,
});
