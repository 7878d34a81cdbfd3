import { create } from 'zustand';

export type ToastKind = 'show' | 'success' | 'fail' | 'info' | 'loading' | 'offline';
export type ToastPosition = 'top' | 'center' | 'bottom';

export interface ToastRecord {
  content?: string;
  /** In seconds; without one, as long as the text takes to read. */
  duration?: number;
  /** While the toast shows, the screen takes no touches. */
  mask?: boolean;
  position?: ToastPosition;
  icon?: 'success';
}

export interface ShownToast extends Required<Omit<ToastRecord, 'icon'>> {
  key: number;
  kind: ToastKind;
}

/** The toast on screen: there is never more than one. */
export const useToastStore = create<{ toast: ShownToast | null }>(() => ({ toast: null }));

let lastKey = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Removes the toast with this key, or whichever shows when no key is given. */
function remove(key?: number) {
  if (key !== undefined && useToastStore.getState().toast?.key !== key) return;
  clearTimeout(timer);
  useToastStore.setState({ toast: null });
}

/** A refusal in the server's own words may be long. */
const readingTime = (text: string) => Math.min(1 + Math.floor(text.length / 10), 5);

const shower =
  (kind: ToastKind) =>
  (content?: string | ToastRecord, duration?: number): number => {
    const record = typeof content === 'string' ? { content } : (content ?? {});
    clearTimeout(timer);
    lastKey += 1;
    const key = lastKey;
    const text = record.content ?? '';
    const toast: ShownToast = {
      key,
      kind: record.icon ?? kind,
      content: text,
      duration: record.duration ?? duration ?? readingTime(text),
      mask: record.mask ?? false,
      position: record.position ?? 'top',
    };
    useToastStore.setState({ toast });
    timer = setTimeout(() => remove(key), toast.duration * 1000);
    return key;
  };

/**
 * Short messages that close by themselves, from anywhere in the app. A new one replaces the one on screen, a loading
 * toast too. Each operation gives a key with which that toast, and no later one, can be removed.
 */
export const Toast = {
  show: shower('show'),
  success: shower('success'),
  fail: shower('fail'),
  info: shower('info'),
  /** Closes by itself as well. */
  loading: shower('loading'),
  offline: shower('offline'),
  remove,
  removeAll: () => remove(),
};
