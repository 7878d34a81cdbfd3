import { type BiometricErrorCode, type BiometricType, biometrics } from '@/platform/biometrics';

export type BiometricAuthResult = { success: true } | { success: false; errorCode: BiometricErrorCode };

/**
 * Whether to ask for biometrics. True also when no finger or face is enrolled, since the prompt then says so, and when
 * this check fails, since an error must not unlock the saved passwords.
 */
export async function checkBiometricSupport(): Promise<boolean> {
  try {
    if (!(await biometrics.hasHardware())) return false;
    return (await biometrics.isEnrolled()) || (await biometrics.supportedTypes()).length > 0;
  } catch (error) {
    console.error('检查生物特征支持失败:', error);
    return true;
  }
}

/**
 * Authentication before a saved password is filled in: by biometrics, or by the screen lock's PIN or pattern on a phone
 * without a sensor. Phones with neither skip it.
 */
export async function authenticateWithBiometric(): Promise<BiometricAuthResult> {
  try {
    if (!(await checkBiometricSupport()) && !(await biometrics.hasScreenLock())) return { success: true };
    const { success, errorCode } = await biometrics.authenticate({
      message: '请验证您的身份以自动填充登录信息',
      fallbackLabel: '使用密码',
      cancelLabel: '取消',
      allowPasscode: true,
    });
    return success ? { success } : { success, errorCode: errorCode ?? 'unknown' };
  } catch (error) {
    console.error('生物特征认证失败:', error);
    return { success: false, errorCode: 'unknown' };
  }
}

const CANCELLED = '已取消认证';
const UNAVAILABLE = '生物识别暂不可用，请稍后重试';
const NOT_RECOGNISED = '认证失败，请重试';

const messages: Partial<Record<BiometricErrorCode, string>> = {
  user_cancel: CANCELLED,
  system_cancel: CANCELLED,
  app_cancel: CANCELLED,
  not_enrolled: '请先在系统设置中录入指纹或面容',
  not_available: UNAVAILABLE,
  lockout: UNAVAILABLE,
  passcode_not_set: UNAVAILABLE,
  authentication_failed: NOT_RECOGNISED,
  unable_to_process: NOT_RECOGNISED,
  timeout: NOT_RECOGNISED,
};

export const getBiometricAuthToastMessage = (errorCode: BiometricErrorCode): string =>
  messages[errorCode] ?? '身份认证失败';

const typeNames: Record<BiometricType, string> = {
  fingerprint: '指纹',
  face: '面容识别',
  iris: '虹膜',
  other: '生物特征',
};

/** The kinds of biometrics that the phone supports, as texts for the user. */
export async function getSupportedBiometricTypesDescription(): Promise<string[]> {
  const types = await biometrics.supportedTypes().catch(() => []);
  return types.map((type) => typeNames[type]);
}

/** Authenticates with one kind of biometrics only; the screen-lock passcode isn't accepted. */
export async function authenticateWithSpecificBiometric(
  type: BiometricType,
  { name = typeNames[type], fallbackLabel = '使用其他方式' } = {},
): Promise<boolean> {
  try {
    if (!(await biometrics.supportedTypes()).includes(type)) return false;
    const { success } = await biometrics.authenticate({
      message: `请使用${name}验证您的身份`,
      fallbackLabel,
      cancelLabel: '取消',
      allowPasscode: false,
    });
    return success;
  } catch (error) {
    console.error('特定生物识别认证失败:', error);
    return false;
  }
}

/** Like `authenticateWithSpecificBiometric`, but lets the phone offer another kind as well. */
export const authenticateWithSwitchableBiometric = async (type: BiometricType) => ({
  success: await authenticateWithSpecificBiometric(type, { name: '生物识别', fallbackLabel: '' }),
});

/** Asks for any other kind than the one that did not work. */
export async function authenticateWithAlternativeBiometric(failed: BiometricType): Promise<boolean> {
  const types = await biometrics.supportedTypes().catch(() => []);
  const other = types.find((type) => type !== failed);
  return other !== undefined && authenticateWithSpecificBiometric(other);
}
