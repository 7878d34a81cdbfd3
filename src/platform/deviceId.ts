/*
 * Resolves to Android's identifier, or logs the error and resolves to null.
 */
import { getAndroidId } from 'expo-application';

export async function getDeviceId(): Promise<string | null> {
  try {
    return getAndroidId();
  } catch (error) {
    console.error('获取设备 ID 失败:', error);
    return null;
  }
}
