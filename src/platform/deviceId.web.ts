import type { getDeviceId as getPhoneId } from './deviceId';

/** A browser has no identifier of its own. */
export const getDeviceId: typeof getPhoneId = async () => null;
