import { useState } from 'react';
import { useLatest } from '@/components/hooks/useLatest';
import { Toast } from '@/components/Toast';
import { toLatinName } from '@/utils/latinName';
import { sleepMs } from '@/utils/sleep';

/** Time to see that the name has changed: a press before that confirms nothing. */
const READING_MS = 500;

interface HolderNameOptions {
  name: string;
  onChange: (name: string) => void;
}

/** The name of a card's holder, which is sent in Latin letters, and only as the customer has seen it. */
export function useHolderName({ name, onChange }: HolderNameOptions) {
  /** In capitals: the name as the customer typed it, or as it was shown after the conversion. */
  const [seen, setSeen] = useState('');
  /** As a press has converted it. */
  const [changed, setChanged] = useState<string>();
  const latest = useLatest(name);

  const convert = async () => (await toLatinName(name)).trim();
  const show = async (latin: string) => {
    if (![name, latin].includes(latest())) return; // it was edited again
    onChange(latin);
    await sleepMs(READING_MS);
    if (latest() === latin) setSeen(latin);
  };
  return {
    /** To show below the field. */
    note: name && name === changed ? '已转为英文字母，请核对后再次提交。姓氏和名字之间需空格' : undefined,
    type(text: string) {
      onChange(text);
      setSeen(text.trim().toUpperCase());
    },
    /** For when the field is blurred: replacing the text on every key would disturb Chinese input methods. */
    finish: () => void convert().then(show, () => {}),
    /** Resolves to the name to send; to undefined, after a toast, if the customer has to see to it first. */
    async confirm(): Promise<string | undefined> {
      const latin = await convert().catch(() => undefined);
      if (latin !== undefined && latin === seen) {
        setChanged(undefined);
        onChange(latin);
        return latin;
      }
      if (latin === undefined) {
        Toast.fail('网络异常，请用英文字母填写持有人名称');
      } else {
        Toast.fail('请核对持有人名称');
        setChanged(latin);
        await show(latin);
      }
      return undefined;
    },
  };
}
