import * as LocalAuthentication from 'expo-local-authentication';

export type BiometricType = 'fingerprint' | 'face' | 'iris' | 'other';
export type BiometricErrorCode = LocalAuthentication.LocalAuthenticationError;

export interface BiometricPrompt {
  message: string;
  cancelLabel: string;
  fallbackLabel: string;
  /** Whether the user may enter the screen-lock passcode instead. */
  allowPasscode: boolean;
}

const TYPES: Record<number, BiometricType | undefined> = {
  [LocalAuthentication.AuthenticationType.FINGERPRINT]: 'fingerprint',
  [LocalAuthentication.AuthenticationType.FACIAL_RECOGNITION]: 'face',
  [LocalAuthentication.AuthenticationType.IRIS]: 'iris',
};

/** The phone's biometric check. A browser answers that it has no hardware for it; ask before calling `authenticate`. */
export const biometrics = {
  hasHardware: (): Promise<boolean> => LocalAuthentication.hasHardwareAsync(),
  isEnrolled: (): Promise<boolean> => LocalAuthentication.isEnrolledAsync(),
  /** Whether the phone is locked with a PIN, pattern, password or biometrics. */
  hasScreenLock: async (): Promise<boolean> =>
    (await LocalAuthentication.getEnrolledLevelAsync()) !== LocalAuthentication.SecurityLevel.NONE,
  supportedTypes: async (): Promise<BiometricType[]> =>
    (await LocalAuthentication.supportedAuthenticationTypesAsync()).map((type) => TYPES[type] ?? 'other'),
  authenticate: async (prompt: BiometricPrompt): Promise<{ success: boolean; errorCode?: BiometricErrorCode }> => {
    const result = await LocalAuthentication.authenticateAsync({
      promptMessage: prompt.message,
      cancelLabel: prompt.cancelLabel,
      fallbackLabel: prompt.fallbackLabel,
      disableDeviceFallback: !prompt.allowPasscode,
    });
    return result.success ? { success: true } : { success: false, errorCode: result.error };
  },
};
