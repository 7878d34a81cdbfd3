import type { openAppSettings as openPhoneSettings } from './appSettings';

/** A page can't open its browser's settings; the user finds the permissions beside the address. */
export const openAppSettings: typeof openPhoneSettings = async () => {};

export const canOpenAppSettings = false;
