/*
 * Drives the app to its transfer records and checks that the status filter narrows them to refused
 * ones, opens the reason for one, and reports an empty result. The steps build on each other,
 * since the filter button's label carries the status chosen last.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { appUnderTest, picture } from './app';
import { openAccounts, visible } from './person';

const app = appUnderTest();

test('a refused transfer is found among all of an account, and says why', async () => {
  const page = await app.open({ loggedIn: true });
  const { button } = visible(page);
  await openAccounts(page);
  await button('货币划转').click();
  await button('查看货币划转记录').click();
  const card = page.getByText('划出金额').locator('visible=true');
  await card.first().waitFor();
  await picture(page, 'transfer-records');

  await page.getByLabel('划转状态：全部记录').click();
  await page.getByRole('radio', { name: '审核不通过' }).click();
  const refused = button('审核不通过，查看原因');
  // count() doesn't wait, so the approved records must be gone before the comparison below;
  // otherwise it could count cards of the unfiltered list.
  await page.getByText('审核通过', { exact: true }).locator('visible=true').first().waitFor({ state: 'detached' });
  await refused.first().waitFor();
  assert.equal(await refused.count(), await card.count());
  await refused.first().click();
  await page.getByText('资金用途说明不足').waitFor();
  await button('我知道了').click();

  await page.getByLabel('划转状态：审核不通过').click();
  await page.getByRole('radio', { name: '待复核' }).click();
  await page.getByText('暂无划转记录~').waitFor();
});
