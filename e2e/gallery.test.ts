/*
 * Exports the gallery of shared widgets, serves it from a temporary folder and visits its sections
 * in a browser window as narrow as a phone, in light and dark. A section passes if it draws in
 * time, is no wider than the window and logs no error. After that the same page tries out a few
 * widgets whose behaviour depends on the browser: stacked dialogs, typing into an amount and a
 * long number in a table.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { chromium } from 'playwright-core';
import { exportGallery } from '../scripts/lib/gallery.mjs';
import { serveFolder } from '../scripts/lib/staticServer.mjs';

test('every shared widget draws in both themes without an error', async (t) => {
  const folder = await mkdtemp(join(tmpdir(), 'gallery-'));
  t.after(() => rm(folder, { recursive: true, force: true }));
  await exportGallery(folder);
  const site = await serveFolder(folder);
  t.after(() => site.stop());
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  t.after(() => browser.close());

  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const errors: string[] = [];
  // Both listeners are attached before the first page loads, so errors during startup are
  // collected too, each with the address it came from.
  page.on('pageerror', (error) => errors.push(`${page.url()}: ${error}`));
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(`${page.url()}: ${message.text()}`);
  });

  await page.goto(site.url);
  await page.getByTestId('section').first().waitFor();
  const sections = await page.getByTestId('section').allTextContents();
  for (const section of sections) {
    for (const theme of ['light', 'dark']) {
      await page.goto(`${site.url}/?section=${section}&theme=${theme}`);
      // A timeout becomes false instead of an exception, so that the assertion can add the errors
      // collected so far to its message.
      const isDrawn = await page
        .getByTestId('page')
        .waitFor({ timeout: 15_000 })
        .then(
          () => true,
          () => false,
        );
      assert.ok(isDrawn, `${section} (${theme}) does not draw\n${errors.join('\n')}`);
      // A content width of 410 in a window of 390 gives 20 and fails; zero or less means nothing
      // scrolls sideways.
      const overflow = await page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);
      assert.ok(overflow <= 0, `${section} (${theme}) is ${overflow} wider than the phone`);
    }
  }
  assert.deepEqual(errors, []);

  await page.goto(`${site.url}/?section=Feedback`);
  await page.getByText('一个按钮').click();
  await page.getByText('确定').click();
  await page.getByText('弹层').click();
  await page.getByText('放弃', { exact: true }).click();
  await page.getByText('确定').click({ timeout: 5000 }); // the question stands over the sheet, though it was mounted first

  await page.goto(`${site.url}/?section=Inputs`);
  const amount = page.getByPlaceholder('请输入金额');
  await amount.fill('1234');
  // The field shows "1,234", so position 3 lies between 2 and 3. The point makes it 12.34, the 5
  // makes it 12.534, both further points are dropped, and the 6 follows the 5.
  await amount.evaluate((field: HTMLInputElement) => field.setSelectionRange(3, 3));
  for (const key of ['。', '５', '。', '.', '6']) await page.keyboard.insertText(key); // a second point is refused
  assert.equal(await amount.inputValue(), '12.5634');

  // An input method shows a digit before it commits it; the field must not take it twice.
  await amount.fill('1234');
  // Position 1 is right after the 1. The committed 56 gives 156,234, and the 7 must land behind
  // it, which also shows that the caret has moved along.
  await amount.evaluate((field: HTMLInputElement) => field.setSelectionRange(1, 1));
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['５', '５６']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  }
  await keyboard.send('Input.insertText', { text: '５６' });
  await page.keyboard.insertText('7');
  assert.equal(await amount.inputValue(), '1,567,234');

  await page.goto(`${site.url}/?section=Table`);
  const overhang = await page
    .getByText('12,345,678,900.00')
    .first()
    .evaluate((element) => {
      // A range measures the digits themselves, which can reach beyond the box of their element.
      // Less than one pixel of overhang is put down to rounding.
      const digits = document.createRange();
      digits.selectNodeContents(element);
      return digits.getBoundingClientRect().right - (element.parentElement?.getBoundingClientRect().right ?? 0);
    });
  assert.ok(overhang < 1, `a long amount is cut: ${overhang} of it lie outside its cell`);
});
