import { pageNameOf } from './pageName';

const commonPage = (title: unknown) => ({
  routes: [{ name: 'Main' }, { name: 'CommonPage', params: { title } }],
  index: 1,
});

it.each([
  [
    'the tab in front',
    { routes: [{ name: 'Main', state: { routes: [{ name: 'Optional' }, { name: 'My' }], index: 1 } }] },
    'My',
  ],
  ['a password reset', commonPage('重置密码'), 'ForgotPassword'],
  ['another common page', commonPage('服务协议'), 'CommonPage'],
  ['a common page without a text title', commonPage({}), 'CommonPage'],
  ['no page', { routes: [] }, ''],
  ['no state', undefined, ''],
])('names %s', (_, state, expected) => {
  expect(pageNameOf(state)).toBe(expected);
});
