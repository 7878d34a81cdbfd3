import type { Remover } from '@/utils/types';

/** Runs one task of this name at a time in all tabs of the browser. On a phone the app runs only once. */
export const aloneAmongTabs = <Result>(_name: string, task: () => Promise<Result>): Promise<Result> => task();

/** Tells what another tab has stored under the key; null when it has removed it. */
export const onOtherTabWrite =
  (_key: string, _handler: (text: string | null) => void): Remover =>
  () => {};

export const restartTab = (): void => {};
