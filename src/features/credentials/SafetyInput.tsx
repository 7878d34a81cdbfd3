import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { inFront } from '@/navigation/leaving';
import { fullNumber, type PhoneNumber } from '@/services/credentials/phoneNumber';
import {
  type CodeSender,
  phoneMistake,
  requestSmsCode,
  type VerificationCodeType,
} from '@/services/credentials/requestCode';
import { CaptchaModal } from './CaptchaModal';
import { CodeField } from './CodeField';
import { useCodeRequest } from './useCodeRequest';
import type { Codes } from './useCodes';

interface SafetyInputProps {
  /** The number that the code is sent to. */
  phone: PhoneNumber;
  type: VerificationCodeType;
  codes: Codes;
  /** Replaces the default request for a code; not for LOGIN, REGISTER and BIND. */
  onGetSmsCode?: CodeSender;
  onPhoneNotRegister?: () => void;
  /** Codes for LOGIN and REGISTER always need the slider captcha. */
  enableCaptcha?: boolean;
  /** The margin below. */
  mb?: number;
}

const labels = { get: '获取手机验证码', busy: '验证码发送中' };

/** The field for a code by SMS, with the button that requests it. */
export function SafetyInput({
  phone,
  type,
  codes,
  onGetSmsCode: send,
  onPhoneNotRegister,
  enableCaptcha = false,
  mb = 0,
}: SafetyInputProps) {
  const captcha = useCaptcha();
  const needsCaptcha = enableCaptcha || type === 'LOGIN' || type === 'REGISTER';
  const request = useCodeRequest(
    (isWanted) => requestSmsCode(phone, { type, send }, needsCaptcha ? () => captcha.solve(isWanted) : undefined),
    {
      type,
      contact: fullNumber(phone),
      mistake: phoneMistake(phone),
      codes,
      onNotRegistered: type === 'LOGIN' ? onPhoneNotRegister : undefined,
    },
  );
  return (
    <>
      <CodeField request={request} testID="auth.phone.safety" labels={labels} mb={mb} />
      {captcha.modal}
    </>
  );
}

/** Shows the slider captcha. Resolves to null when the user closes it, or when the field is unmounted. */
function useCaptcha() {
  const navigation = useNavigation();
  const [answer, setAnswer] = useState<{ give: (captchaId: string | null) => void }>();
  const solve = async (isWanted: () => boolean) => {
    await inFront(navigation); // it would cover a document that the user has opened
    if (!isWanted()) return null;
    Keyboard.dismiss();
    return new Promise<string | null>((give) => setAnswer({ give }));
  };
  useEffect(() => () => answer?.give(null), [answer]);
  const end = (captchaId: string | null) => {
    setAnswer(undefined);
    answer?.give(captchaId);
  };
  return { solve, modal: <CaptchaModal visible={answer !== undefined} onSuccess={end} onCancel={() => end(null)} /> };
}
