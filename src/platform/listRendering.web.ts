import { InteractionManager } from 'react-native';
import type { keepListsRendering as phoneVersion } from './listRendering';

const BATCH_MS = 50;

/**
 * Lists leave their further rows to `requestIdleCallback`, which a busy browser may keep waiting for many seconds: the
 * list then seems to end in the middle. With a deadline React Native uses timeouts instead.
 */
export const keepListsRendering: typeof phoneVersion = () => InteractionManager.setDeadline(BATCH_MS);
