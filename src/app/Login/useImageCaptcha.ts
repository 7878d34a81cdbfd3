import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';
import type { QuietRequest } from '@/services/http/types';

const none = { image: '', uuid: '', code: '' };

/** The image captcha for a login with password, and the code that was typed for it. Each picture starts without one. */
export function useImageCaptcha() {
  const [captcha, setCaptcha] = useState(none);
  const underWay = useRef<object>(undefined);
  /** From the moment when another picture is needed until one has arrived. */
  const isMissing = useRef(true);

  /** Takes the place of a pending request, which may never be answered. */
  const request = async (options?: QuietRequest) => {
    const mine = {};
    underWay.current = mine;
    isMissing.current = true;
    const { data } = await getCaptchaImageApi(options);
    if (underWay.current !== mine) return;
    underWay.current = undefined;
    if (!data?.uuid) return;
    isMissing.current = false;
    setCaptcha((current) => (isTyped(current) ? current : { ...data, code: '' }));
  };
  /** Replaces the picture. */
  const replace = async () => {
    setCaptcha(none);
    await request();
  };
  /** Does nothing while a request is pending. */
  const load = async () => {
    if (!underWay.current) await replace();
  };
  /** For a picture that may have expired: it stays until another one arrives, and for good once its code is typed. */
  const renew = async () => {
    if (!isTyped(captcha)) await request({ isQuiet: true });
  };
  /** Repeats a failed request. */
  const recover = async () => {
    if (isMissing.current && !underWay.current) await renew();
  };
  const changeCode = (code: string) => setCaptcha((current) => ({ ...current, code }));
  return { ...captcha, changeCode, load, replace, renew, recover };
}

const isTyped = ({ uuid, code }: typeof none) => uuid !== '' && code !== '';
