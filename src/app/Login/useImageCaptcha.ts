import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';

const none = { image: '', uuid: '' };

/** The picture code of a password login. A failed load leaves the picture that was there. */
export function useImageCaptcha() {
  const [captcha, setCaptcha] = useState(none);
  const [isFailed, setIsFailed] = useState(false);
  const underWay = useRef<object>(undefined);

  /** Takes the place of a request under way, which may hang. */
  const request = async () => {
    const mine = {};
    underWay.current = mine;
    const { data } = await getCaptchaImageApi();
    if (underWay.current !== mine) return;
    underWay.current = undefined;
    setIsFailed(!data?.uuid);
    if (data?.uuid) setCaptcha(data);
  };
  /** Joins a request under way. */
  const load = async () => {
    if (!underWay.current) await request();
  };
  /** For another server, which does not know the picture shown. */
  const replace = () => {
    setCaptcha(none);
    return request();
  };
  return { ...captcha, isMissing: isFailed || !captcha.image, load, refresh: request, replace };
}
