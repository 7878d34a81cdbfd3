import { InteractionManager } from 'react-native';
import type { keepListsRendering as phoneVersion } from './listRendering';

const BATCH_MS = 50;

/**
 * Lists render further rows in `requestIdleCallback`, which a busy browser may delay for many seconds, so the list
 * seems to end too early. With a deadline React Native uses timeouts instead.
 */
export const keepListsRendering: typeof phoneVersion = () => InteractionManager.setDeadline(BATCH_MS);
