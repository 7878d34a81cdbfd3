import { useToastStore } from '@/components/Toast';
import { tellFailure } from './tellFailure';

const failure = { error: true, success: false, data: null };

it.each([
  ['a refusal that the client has shown', { ...failure, status: 400, message: '余额不足' }, undefined],
  ['a refusal left to the caller', { ...failure, status: 409, message: '账号已冻结', isUntold: true }, '账号已冻结'],
  ['a request that was never sent', { ...failure, isUntold: true }, '下单失败'],
  ['an answer without what was asked for', { ...failure, error: false, success: true }, '下单失败'],
  [
    'an order that may have been taken',
    { ...failure, isUntold: true, mayBeDone: true },
    expect.stringContaining('核对'),
  ],
])('tells of %s', (_, result, text) => {
  useToastStore.setState({ toast: null });
  tellFailure(result, '下单失败');
  expect(useToastStore.getState().toast?.content).toEqual(text);
});
