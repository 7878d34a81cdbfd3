import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';

const none = { image: '', uuid: '', code: '' };

/** The image captcha for a login with password, and the code that was typed for it. Each picture starts without one. */
export function useImageCaptcha() {
  const [captcha, setCaptcha] = useState(none);
  const underWay = useRef<object>(undefined);

  /** Replaces the picture, and also a pending request, which may never be answered. */
  const replace = async () => {
    const mine = {};
    underWay.current = mine;
    setCaptcha(none);
    const { data } = await getCaptchaImageApi();
    if (underWay.current !== mine) return;
    underWay.current = undefined;
    if (data?.uuid) setCaptcha({ ...data, code: '' });
  };
  /** Does nothing while a request is pending. */
  const load = async () => {
    if (!underWay.current) await replace();
  };
  const changeCode = (code: string) => setCaptcha((current) => ({ ...current, code }));
  return { ...captcha, changeCode, load, replace };
}
