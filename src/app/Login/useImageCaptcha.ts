import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';

const none = { image: '', uuid: '' };

/**
 * The image captcha of a password login. A failed request keeps the picture shown. `onRequest` is called when another
 * picture is asked for: the code typed so far won't be that one's.
 */
export function useImageCaptcha({ onRequest }: { onRequest: () => void }) {
  const [captcha, setCaptcha] = useState(none);
  const [isFailed, setIsFailed] = useState(false);
  const underWay = useRef<object>(undefined);

  /** Replaces a pending request, which may hang. */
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
  /** For another server, which does not know the picture shown. */
  const replace = () => {
    setCaptcha(none);
    return request();
  };
  return { ...captcha, isMissing: isFailed || !captcha.image, load, refresh: request, replace };
}
