/*
 * Shows the colour scales from the app's test pages.
 */
import { ColorScales } from '@/app/My/testPages';
import { Examples } from '../Example';

export const Section = () => (
  <Examples>
    <ColorScales />
  </Examples>
);
