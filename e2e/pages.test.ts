/*
 * Drives the web app in a browser through two journeys of a logged-in customer and compares the
 * recorded requests and pictures with what is expected. Waiting for a text or for its removal
 * keeps each journey in step with the app. The first journey reloads the page after changing the
 * theme and after logging out, so that both must outlast a page load. The second follows the
 * unread counts of two kinds of messages.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { RecordedRequest } from '../server/traffic';
import { appUnderTest, picture } from './app';
import { visible } from './person';
import { until } from './until';

const app = appUnderTest();

test('a customer looks around under "我的" and logs out for good', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  const goBack = () => button('返回上一页').click();
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('+86 13800138000').waitFor();

  await button('设置').click();
  await button('切换主题').click();
  await page.getByRole('radio', { name: '深色' }).click();
  // The choices must be gone before the reload, as the sign that the app has dealt with the press.
  await page.getByRole('radio').first().waitFor({ state: 'detached' });
  await page.reload();
  await page.getByRole('tab', { name: '我的' }).click();
  await picture(page, 'my-dark');
  await button('设置').click();
  await button('检查更新').click();
  await page.getByText('暂无更新').waitFor();
  await picture(page, 'settings-dark');
  await button('关于我们').click();
  await page.getByText('衡远财富 v 1.0.0').waitFor();
  await goBack();
  await goBack();

  await button('帮助中心').click();
  await button('委托为什么被拒绝？').click();
  await page.getByText('触发风控规则。').waitFor();
  await picture(page, 'help-answer-dark');
  await goBack();
  await goBack();

  await button('设置').click();
  await button('退出登录').click();
  await page.getByText('您好，').waitFor();
  await page.reload();
  await page.getByText('您好，').waitFor();
  const requests = await app.control<RecordedRequest[]>('GET', 'requests');
  const logouts = requests.filter(({ path }) => path.endsWith('/logout'));
  // Comparing the whole list checks two things at once: exactly one logout was sent, and it was
  // answered with 200.
  assert.deepEqual(
    logouts.map(({ status }) => status),
    [200],
  );
  // Comparing paths instead of a count makes a failure name the requests that lack the header.
  const keptByBrowser = requests.filter(({ headers }) => headers['cache-control'] !== 'no-cache');
  assert.deepEqual(
    keptByBrowser.map(({ path }) => path),
    [],
  );
});

test('messages load page by page, and count as read once they were seen', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  const system = page.getByRole('button', { name: /系统消息/ });
  await page.getByRole('tab', { name: '我的' }).click();
  await button('通知消息').getByText('2').waitFor();
  await button('通知消息').click();
  await system.getByText('2', { exact: true }).waitFor();
  await picture(page, 'messages');

  await system.click();
  await page.getByText('您的交易账户 trs800103 合约即将到期').locator('visible=true').last().waitFor();
  const oldest = page.getByText('您的资金账号已开立成功。');
  // The wheel scrolls whatever lies under the pointer, so the pointer has to be over the list
  // first.
  await page.mouse.move(200, 500);
  const found = await until(
    'oldest message',
    () => oldest.count(),
    async () => {
      await page.mouse.wheel(0, 2000);
      await page.waitForTimeout(500); // a list renders further rows only after scrolling has stopped
    },
  );
  assert.equal(found, 1);
  await button('返回上一页').click();
  await system.getByText('2', { exact: true }).waitFor({ state: 'detached' });

  // This kind was never opened, so its count is still there for the clear button to remove.
  const stocks = page.getByRole('button', { name: /您自选的标的/ });
  await stocks.getByText('1', { exact: true }).waitFor();
  await button('清空通知').click();
  await button('确定').click();
  await stocks.getByText('1', { exact: true }).waitFor({ state: 'detached' });
});
