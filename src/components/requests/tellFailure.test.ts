/*
 * Tests which toast, if any, a failed request leads to. Each case feeds a result to `tellFailure`
 * and reads the toast store, where undefined means that no toast was added to the one the client
 * has shown.
 */
import { useToastStore } from '@/components/Toast';
import { expiriesTold } from '@/services/session';
import { tellFailure, tellLoadFailure } from './tellFailure';

/**
 * `data` is null here, so the row that only sets `success` to true counts as a response that was
 * cut off; the row with `data: {}` doesn't.
 */
const failure = { error: true, success: false, data: null };

it.each([
  ['a refusal that the client has shown', { ...failure, status: 400, message: '余额不足' }, undefined],
  [
    'a refusal left to the caller',
    { ...failure, status: 409, message: '账号已冻结', noToastShown: true },
    '账号已冻结',
  ],
  [
    'a conflict without a reason',
    { ...failure, status: 409, message: '', noToastShown: true },
    expect.stringContaining('核对'),
  ],
  ['a gateway that waited in vain', { ...failure, status: 504, message: '' }, expect.stringContaining('核对')],
  ['a request that was never sent', { ...failure, noToastShown: true }, '下单失败'],
  ['an answer without what was asked for', { error: false, success: true, data: {} }, '下单失败'],
  ['an answer that broke off', { ...failure, error: false, success: true }, expect.stringContaining('核对')],
  ['a login that has ended', { ...failure, noToastShown: true, lostLogin: true }, '操作未提交：原登录已失效'],
  [
    'an order that may have been taken',
    { ...failure, noToastShown: true, mayBeDone: true },
    expect.stringContaining('核对'),
  ],
])('shows a toast for %s', async (_, result, text) => {
  // Without this reset the toast of an earlier row would remain, and the row that expects none
  // would fail.
  useToastStore.setState({ toast: null });
  tellFailure(result, '下单失败');
  // The toast about a lost login is only shown once this promise has resolved.
  await expiriesTold();
  expect(useToastStore.getState().toast?.content).toEqual(text);
});

it("doesn't ask the customer to check after a request that only loads data", () => {
  tellLoadFailure({ ...failure, noToastShown: true, mayBeDone: true }, '加载失败');
  expect(useToastStore.getState().toast?.content).toBe('加载失败');
});
