import { ANDROID_CODE, APP_VERSION, CURRENT_ENV } from '@/config/buildSettings';
import { OTHER_INFO_STORAGE_KEY } from '@/config/storageKeys';
import { type DeviceInfo, getDeviceInfo } from '@/platform/deviceInfo';
import type { Position } from '@/platform/location';
import { storage } from '@/platform/storage';

/** What every request tells the server about its sender. */
export interface OtherInfo {
  location: Position | null;
  deviceInfo: DeviceInfo;
  buildInfo: { version: string; env?: string; os: 'android'; buildCode?: string };
}

export const describeClient = (location: Position | null): OtherInfo => ({
  location,
  deviceInfo: getDeviceInfo(),
  buildInfo: { version: APP_VERSION, env: CURRENT_ENV, os: 'android', buildCode: ANDROID_CODE },
});

/** The header's value, cached because every request needs it. */
let header: string | undefined;

/** Call it when the position has changed, and after a logout, which may have removed the record. */
export function storeClientInformation(location: Position | null): Promise<void> {
  const text = JSON.stringify(describeClient(location));
  header = toAscii(text);
  return storage.setItem(OTHER_INFO_STORAGE_KEY, text);
}

/**
 * The record as text for the header "Other-Info", '' while none is stored. Android refuses a request whose headers hold
 * anything but ASCII, so other characters are escaped; the JSON means the same.
 */
export const getClientInformation = async (): Promise<string> =>
  header ?? toAscii((await storage.getItem(OTHER_INFO_STORAGE_KEY)) ?? '');

const toAscii = (text: string) =>
  text.replace(/[^ -~]/g, (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`);
