import { areaState } from '../context';
import { Market } from './market';

/** The market of one context. */
export const marketOf = areaState(({ seed, clock, settings }) => new Market(seed, clock, settings));
