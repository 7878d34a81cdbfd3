/*
 * Tests how long toasts stay, which ones count as repeated and what a key removes. Fake timers let
 * the seconds pass at once. The store isn't reset between tests, so a toast that one test leaves
 * open is still there when the next one starts.
 */
import { Toast, useToastStore } from '.';

const shown = () => useToastStore.getState().toast;
const after = (seconds: number) => jest.advanceTimersByTime(seconds * 1000);

beforeEach(() => jest.useFakeTimers());

it('closes after a second, after the time to read it, after the given duration, or after that of the record', () => {
  Toast.fail('余额不足');
  expect(shown()).toMatchObject({ kind: 'fail', content: '余额不足', position: 'top', mask: false });
  after(1);
  expect(shown()).toBeNull();

  Toast.fail('当前账户可用资金不足，无法提交委托，请先入金'); // 22 characters
  // 22 characters give 1 + floor(22 / 10) = 3 seconds, so the toast is still there at 2.9.
  after(2.9);
  expect(shown()).not.toBeNull();
  after(0.1);
  expect(shown()).toBeNull();

  // The record's 1.5 seconds win over the 0.3 of the second argument.
  Toast.info({ content: '已保存', duration: 1.5 }, 0.3);
  after(1.4);
  expect(shown()).not.toBeNull();
  after(0.1);
  expect(shown()).toBeNull();
});

it('shows equal failures as one', () => {
  // The second call finds the same kind and text on show and returns the same key; the third has
  // another text and gets a new one. Three calls thus give two keys.
  const refusals = ['服务维护中', '服务维护中', '余额不足'].map((text) => Toast.fail(text));
  expect(new Set(refusals).size).toBe(2);
  expect(shown()).toMatchObject({ content: '余额不足' });
});

it('replaces a loading toast, whose key then removes nothing', () => {
  const loading = Toast.loading('加载中...', 10);
  Toast.show('完成', 3);
  Toast.remove(loading);
  after(2.9);
  expect(shown()).toMatchObject({ content: '完成' });
  Toast.remove();
  expect(shown()).toBeNull();
  Toast.info();
  expect(shown()).toMatchObject({ content: '' });
});
