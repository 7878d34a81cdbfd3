import type { DeviceInfo } from './deviceInfo';

/** A browser hardly knows its device, and the little it says takes a large library to read. */
export const getDeviceInfo = (): DeviceInfo => ({
  os: 'android',
  common: { brand: null, modelName: null, osName: 'Web', osVersion: null, deviceType: null },
  android: {
    manufacturer: null,
    designName: null,
    osBuildId: null,
    osBuildFingerprint: null,
    supportedCpuArchitectures: null,
    totalMemory: null,
  },
});

export const getDeviceName = (): string | null => null;
