import { MANAGER } from '@/services/transport/paths';

/** What a healthy server answers within. */
export const SPEED_TEST_TIMEOUT_MS = 5000;
/** A request is slow from this duration on. */
export const SLOW_REQUEST_THRESHOLD_MS = 5000;
/** So is a heartbeat. */
export const HEARTBEAT_SLOW_THRESHOLD_MS = 5000;

/** Small, and open to everyone. */
export const SPEED_TEST_ENDPOINT = `${MANAGER}/system-config/list`;
/** Small, and only for a login that is good. */
export const AUTH_VALIDATION_ENDPOINT = `${MANAGER}/heartbeat`;
