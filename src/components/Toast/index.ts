import { create } from 'zustand';

export type ToastKind = 'show' | 'success' | 'fail' | 'info' | 'loading' | 'offline';
export type ToastPosition = 'top' | 'center' | 'bottom';

export interface ToastRecord {
  content?: string;
  /** In seconds; by default the time it takes to read the text. */
  duration?: number;
  /** Blocks touches on the screen while the toast is shown. */
  mask?: boolean;
  position?: ToastPosition;
  icon?: 'success';
}

export interface ShownToast extends Required<Omit<ToastRecord, 'icon'>> {
  key: number;
  kind: ToastKind;
}

/** The present toast; there is only one at a time. */
export const useToastStore = create<{ toast: ShownToast | null }>(() => ({ toast: null }));

let lastKey = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Removes the toast with this key, or any toast without one. */
function remove(key?: number) {
  if (key !== undefined && useToastStore.getState().toast?.key !== key) return;
  clearTimeout(timer);
  useToastStore.setState({ toast: null });
}

/** Longer for long texts, such as messages from the server. */
const readingTime = (text: string) => Math.min(1 + Math.floor(text.length / 10), 5);

const shower =
  (kind: ToastKind) =>
  (content?: string | ToastRecord, duration?: number): number => {
    const record = typeof content === 'string' ? { content } : (content ?? {});
    clearTimeout(timer);
    const text = record.content ?? '';
    const present = useToastStore.getState().toast;
    // When several requests of one press fail alike, their toast stays instead of flashing again for each.
    const isRepeated = kind === 'fail' && present?.kind === kind && present.content === text;
    if (!isRepeated) lastKey += 1;
    const key = lastKey;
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
 * Short messages that close by themselves, for the whole app. A new toast replaces the present one, even a loading
 * toast. Each function returns a key, with which only that toast can be removed.
 */
export const Toast = {
  show: shower('show'),
  success: shower('success'),
  fail: shower('fail'),
  info: shower('info'),
  /** Also closes by itself. */
  loading: shower('loading'),
  offline: shower('offline'),
  remove,
  removeAll: () => remove(),
};
