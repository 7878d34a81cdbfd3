import { useEffect, useState } from 'react';
import { AskedByPress } from '@/components/StandStill';
import { fullNumber, type PhoneNumber } from '@/services/credentials/phoneNumber';
import {
  type CodeSender,
  phoneMistake,
  requestSmsCode,
  type VerificationCodeType,
} from '@/services/credentials/requestCode';
import { CaptchaModal } from './CaptchaModal';
import { CodeField } from './CodeField';
import type { CodeValue } from './codeValue';
import { useCodeRequest } from './useCodeRequest';

interface SafetyInputProps {
  /** The number that the code is sent to. */
  phone: PhoneNumber;
  type: VerificationCodeType;
  value: CodeValue;
  /**
   * Called with the changed values only: merge them into the latest state, since the code's id may arrive while the
   * user types.
   */
  onChange: (changes: Partial<CodeValue>) => void;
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
  value,
  onChange,
  onGetSmsCode: send,
  onPhoneNotRegister,
  enableCaptcha = false,
  mb = 0,
}: SafetyInputProps) {
  const captcha = useCaptcha();
  const needsCaptcha = enableCaptcha || type === 'LOGIN' || type === 'REGISTER';
  const request = useCodeRequest(
    () => requestSmsCode(phone, { type, send }, needsCaptcha ? captcha.solve : undefined),
    {
      contact: fullNumber(phone),
      mistake: phoneMistake(phone),
      onChange,
      onNotRegistered: type === 'LOGIN' ? onPhoneNotRegister : undefined,
    },
  );
  return (
    <>
      <CodeField
        value={value}
        onChange={onChange}
        request={request}
        testID="auth.phone.safety"
        labels={labels}
        mb={mb}
      />
      <AskedByPress>{captcha.modal}</AskedByPress>
    </>
  );
}

/** Shows the slider captcha. Resolves to null when the user closes it, or when the field is unmounted. */
function useCaptcha() {
  const [answer, setAnswer] = useState<{ give: (captchaId: string | null) => void }>();
  const solve = () => new Promise<string | null>((give) => setAnswer({ give }));
  useEffect(() => () => answer?.give(null), [answer]);
  const end = (captchaId: string | null) => {
    setAnswer(undefined);
    answer?.give(captchaId);
  };
  return { solve, modal: <CaptchaModal visible={answer !== undefined} onSuccess={end} onCancel={() => end(null)} /> };
}
