import type { DeviceInfo } from './deviceInfo';

/** A browser knows little about its device, and reading that little takes a large library. */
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
