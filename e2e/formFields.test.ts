/*
 * Fills in one page of form fields in a real browser, from six pictures through a sound, a video
 * and a signature to the closing message. The page comes from a gallery exported to a temporary
 * folder, on which the app is started; folder and app are cleaned up when the test ends. The steps
 * share that one page and run in order, so a field that never finishes stops the ones after it.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { exportGallery } from '../scripts/lib/gallery.mjs';
import { picture, startApp } from './app';
import { hideFileTypes, sign, visible } from './person';

test('a customer fills in fields with pictures, sound, a video and a signature', async (t) => {
  const folder = await mkdtemp(join(tmpdir(), 'fields-'));
  t.after(() => rm(folder, { recursive: true, force: true }));
  await exportGallery(folder);
  const app = await startApp(folder);
  t.after(() => app.stop());
  const page = await app.open({ loggedIn: true });
  await hideFileTypes(page);
  const unplayable = { body: '<html>', headers: { 'access-control-allow-origin': '*' } };
  // Only the first download gets HTML in place of a sound, which is what makes the reload button
  // necessary; the request after it is no longer intercepted.
  await page.route(/\/downloadByName/, (route) => route.fulfill(unplayable), { times: 1 });
  await page.goto(`${page.url()}?section=FormFields`);
  const { button } = visible(page);

  const photo = { name: 'photo.png', mimeType: 'image/png', buffer: await page.screenshot() };
  const uploaded = button(/已上传，点击更换$/);
  for (const [count, box] of [
    button('拍摄正面').nth(0),
    button('拍摄反面').nth(0),
    button('拍摄正面').nth(0),
    button('拍摄反面').nth(0),
    button('请上传').nth(0),
    button('请上传').nth(0),
  ].entries()) {
    await box.click();
    if (count >= 4) await button('上传图片').click();
    // The wait starts before the click, since a chooser that opened earlier would be missed.
    const chooser = page.waitForEvent('filechooser');
    await button('从相册中选择').click();
    await (await chooser).setFiles(photo);
    // With count 2 this waits for a third finished upload, so no turn starts while the previous
    // picture is still under way.
    await uploaded.nth(count).waitFor();
  }

  await button('重新加载音频').click();
  await button('播放').click();
  await page.getByText('已完整播放').waitFor({ timeout: 60_000 });

  await button('点击拍摄').click();
  await button('上传').click();
  await page.getByText('视频认证已成功').waitFor();

  await button('点击签名').click();
  await button('确定').click();
  await page.getByText('请先签名').waitFor();
  // as if it had missed a change of the frame's size
  const pad = page.frameLocator('iframe[title="签名板"]').locator('canvas');
  await pad.hover(); // waits until the frame has settled
  await pad.evaluate((canvas) => void Object.assign(canvas, { width: 10, height: 10 }));
  await sign(page);
  const signed = button('已签名，点击重新签名');
  assert.ok((await signed.locator('img').evaluate(inkOf)) > 200); // a single dot has less
  await picture(page, 'form-fields');

  await button('下一步').click();
  await page.getByText('全部完成').waitFor();
  assert.deepEqual(app.errors, []);
});

/** The number of dark pixels. */
function inkOf(picture: HTMLElement | SVGElement): number {
  const { naturalWidth: width, naturalHeight: height } = picture as HTMLImageElement;
  const pen = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d');
  pen?.drawImage(picture as HTMLImageElement, 0, 0);
  // Image data holds four bytes a pixel, red first, so index % 4 === 0 looks at each pixel once.
  // Black ink has red 0 and counts, white paper has 255 and does not.
  return (
    pen?.getImageData(0, 0, width, height).data.filter((value, index) => index % 4 === 0 && value < 100).length ?? 0
  );
}
