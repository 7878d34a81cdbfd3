/*
 * Draws a page with three lines of text and a round check mark at its lower right; the even-odd
 * fill leaves the lines and the check mark as holes that show the background.
 */
import { StyleSheet } from 'react-native';
import { globalColor } from '@/components/styles';
import { Path, Svg } from '@/platform/svg';

/** The picture of a signed document that was submitted. */
export const SentPicture = () => (
  <Svg width={150} height={150} viewBox="0 0 150 150" fill={globalColor.linkText.color} style={styles.picture}>
    <Path
      d="M38 20h56a8 8 0 0 1 8 8v39a34 34 0 0 0-29 55H38a8 8 0 0 1-8-8V28a8 8 0 0 1 8-8ZM44 40h44v6H44ZM44 56h44v6H44ZM44 72h26v6H44Z"
      fillRule="evenodd"
    />
    <Path
      d="M100 74a27 27 0 1 0 0 54 27 27 0 0 0 0-54ZM85.500 101.500l4.500-4.500 7 7 14-14 4.500 4.500-18.500 18.500Z"
      fillRule="evenodd"
    />
  </Svg>
);

const styles = StyleSheet.create({ picture: { alignSelf: 'center' } });
