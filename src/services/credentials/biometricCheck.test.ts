/*
 * Checks on which phones `authenticateWithBiometric` asks the user for proof and on which it lets
 * them through. `phone` replaces the platform's answers, and the mocked prompt is always
 * cancelled, so a successful result can only mean that no prompt was shown.
 */
import { biometrics } from '@/platform/biometrics';
import { authenticateWithBiometric, getBiometricAuthToastMessage } from './biometricCheck';

interface Facts {
  hardware?: boolean | Error;
  enrolled?: boolean;
  types?: 'fingerprint'[];
  screenLock?: boolean;
}

/**
 * Unless a row says otherwise, the phone has a sensor, but nothing is enrolled, no type is
 * supported and there is no screen lock.
 */
const phone = ({ hardware = true, enrolled = false, types = [], screenLock = false }: Facts) => {
  const hasHardware = jest.spyOn(biometrics, 'hasHardware');
  // Makes `checkBiometricSupport` take its catch branch, which answers true and so leads to a
  // prompt.
  if (hardware instanceof Error) hasHardware.mockRejectedValue(hardware);
  else hasHardware.mockResolvedValue(hardware);
  jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(enrolled);
  jest.spyOn(biometrics, 'supportedTypes').mockResolvedValue(types);
  jest.spyOn(biometrics, 'hasScreenLock').mockResolvedValue(screenLock);
};

it.each<[string, Facts, boolean]>([
  ['has neither a sensor nor a screen lock', { hardware: false }, false],
  ['has a screen lock but no sensor', { hardware: false, screenLock: true }, true],
  ['has a finger enrolled', { enrolled: true }, true],
  ['has a sensor that nobody has enrolled with', { types: ['fingerprint'] }, true],
  ['does not say what it has', { hardware: new Error('busy') }, true],
])('a phone that %s: %j is asked for a check: %s', async (_name, facts, isAsked) => {
  jest.spyOn(console, 'error').mockImplementation();
  phone(facts);
  // The spy outlives a row, so `mockReset` drops the calls counted in the previous one.
  const authenticate = jest
    .spyOn(biometrics, 'authenticate')
    .mockReset()
    .mockResolvedValue({ success: false, errorCode: 'user_cancel' });
  const result = await authenticateWithBiometric();
  expect(authenticate).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  // An empty text stands for success without a prompt; the cancelled prompt must yield its own
  // message.
  expect(result.success ? '' : getBiometricAuthToastMessage(result.errorCode)).toBe(isAsked ? '已取消认证' : '');
});
