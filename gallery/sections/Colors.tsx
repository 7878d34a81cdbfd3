import { GColor } from '@/app/QuickTest';
import { Examples } from '../Example';

export const Section = () => (
  <Examples>
    <GColor />
  </Examples>
);
