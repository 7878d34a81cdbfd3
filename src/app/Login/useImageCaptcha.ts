import { useRef, useState } from 'react';
import { getCaptchaImageApi } from '@/services/http/api/authentication';

const none = { image: '', uuid: '' };

/**
 * The image captcha of a password login. A failed request keeps the picture shown. `onReplaced` is called when the picture
 * makes way for another one, whose code is not the one typed.
 */
export function useImageCaptcha({ onReplaced }: { onReplaced: () => void }) {
  const [captcha, setCaptcha] = useState(none);
  const [isFailed, setIsFailed] = useState(false);
  const underWay = useRef<object>(undefined);
  const show = (next: typeof none) => {
    setCaptcha(next);
    onReplaced();
  };

  /** Replaces a pending request, which may hang. */
  const request = async () => {
    const mine = {};
    underWay.current = mine;
    const { data } = await getCaptchaImageApi();
    if (underWay.current !== mine) return;
    underWay.current = undefined;
    setIsFailed(!data?.uuid);
    if (data?.uuid) show(data);
  };
  /** Does nothing while a request is pending. */
  const load = async () => {
    if (!underWay.current) await request();
  };
  /** For another server, which does not know the picture shown. */
  const replace = () => {
    show(none);
    return request();
  };
  return { ...captcha, isMissing: isFailed || !captcha.image, load, refresh: request, replace };
}
