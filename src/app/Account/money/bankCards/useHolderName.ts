import { useRef, useState } from 'react';
import { READING_MS } from '@/components/hooks/useIsRead';
import { Toast } from '@/components/Toast';
import { toLatinName } from '@/utils/latinName';
import { monotonicNow } from '@/utils/monotonicTime';
import { useLatest } from '@/utils/useLatest';

interface HolderNameOptions {
  name: string;
  onChange: (name: string) => void;
}

/** The name of a card's holder, which is sent in Latin letters, and only as the customer has seen it. */
export function useHolderName({ name, onChange }: HolderNameOptions) {
  const convertedAt = useRef(Number.NEGATIVE_INFINITY);
  /** The name that a press has not confirmed. */
  const [unconfirmed, setUnconfirmed] = useState<string>();
  const latest = useLatest(name);

  const convert = async (): Promise<string> => {
    const latin = (await toLatinName(name)).trim();
    if (latest() === name) {
      if (latin !== name.trim().toUpperCase()) convertedAt.current = monotonicNow();
      onChange(latin);
    }
    return latin;
  };
  return {
    /** To show below the field. */
    note: name && name === unconfirmed ? '已转为英文字母，请核对后再次提交。姓氏和名字之间需空格' : undefined,
    /** For when the field is blurred: replacing the text on every key would disturb Chinese input methods. */
    finish: () => void convert().catch(() => {}),
    /** Resolves to the name to send; to undefined, after a toast, if the customer has to see to it first. */
    async confirm(): Promise<string | undefined> {
      const latin = await convert().catch(() => undefined);
      const isSeen = monotonicNow() - convertedAt.current >= READING_MS;
      setUnconfirmed(isSeen ? undefined : latin);
      if (latin !== undefined && isSeen) return latin;
      Toast.fail(latin === undefined ? '网络异常，请用英文字母填写持有人名称' : '请核对持有人名称');
      return undefined;
    },
  };
}
