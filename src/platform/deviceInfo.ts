import * as Device from 'expo-device';

/** What the server is told about the phone, with the names that it expects. */
export interface DeviceInfo {
  os: 'android';
  common: {
    brand: string | null;
    modelName: string | null;
    osName: string | null;
    osVersion: string | null;
    deviceType: Device.DeviceType | null;
  };
  android: {
    manufacturer: string | null;
    designName: string | null;
    osBuildId: string | null;
    osBuildFingerprint: string | null;
    supportedCpuArchitectures: string[] | null;
    totalMemory: number | null;
  };
}

export const getDeviceInfo = (): DeviceInfo => ({
  os: 'android',
  common: {
    brand: removeSpecialChars(Device.brand),
    modelName: removeSpecialChars(Device.modelName),
    osName: removeSpecialChars(Device.osName),
    osVersion: Device.osVersion,
    deviceType: Device.deviceType,
  },
  android: {
    manufacturer: removeSpecialChars(Device.manufacturer),
    designName: removeSpecialChars(Device.designName),
    osBuildId: removeSpecialChars(Device.osBuildId),
    osBuildFingerprint: Device.osBuildFingerprint,
    supportedCpuArchitectures: Device.supportedCpuArchitectures,
    totalMemory: Device.totalMemory,
  },
});

/** The name that the owner gave the phone. */
export const getDeviceName = (): string | null => Device.deviceName;

/** These names may contain any character, which a request header can't. */
const removeSpecialChars = (text: string | null) => text?.replace(/[^A-Za-z0-9\s]/g, '') ?? text;
