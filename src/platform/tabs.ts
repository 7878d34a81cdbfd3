import type { Remover } from '@/utils/types';

/** Runs a task under a lock that all tabs of the browser share. On a phone there is only one instance of the app. */
export const aloneAmongTabs = <Result>(_name: string, task: () => Promise<Result>): Promise<Result> => task();

/** Called when another tab has stored a value under the key; null when it has removed it. */
export const onOtherTabWrite =
  (_key: string, _handler: (text: string | null, previous: string | null) => void): Remover =>
  () => {};

export const restartTab = (): void => {};
