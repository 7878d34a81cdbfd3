import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';

const none = { image: '', uuid: '' };

/**
 * The image captcha for a login with password. A failed request keeps the present picture. `onRequest` is called with
 * each new request, since a code typed so far belongs to the old picture.
 */
export function useImageCaptcha({ onRequest }: { onRequest: () => void }) {
  const [captcha, setCaptcha] = useState(none);
  const [isFailed, setIsFailed] = useState(false);
  const underWay = useRef<object>(undefined);

  /** Replaces a pending request, which may never be answered. */
  const request = async () => {
    const mine = {};
    underWay.current = mine;
    onRequest();
    const { data } = await getCaptchaImageApi();
    if (underWay.current !== mine) return;
    underWay.current = undefined;
    setIsFailed(!data?.uuid);
    if (data?.uuid) setCaptcha(data);
  };
  /** Does nothing while a request is pending. */
  const load = async () => {
    if (!underWay.current) await request();
  };
  /** For when the server no longer accepts the present picture. */
  const replace = () => {
    setCaptcha(none);
    return request();
  };
  return { ...captcha, isMissing: isFailed || !captcha.image, load, refresh: request, replace };
}
