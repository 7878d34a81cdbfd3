/*
 * Bundles the widget gallery into one script with Expo's export:embed and writes a small HTML page
 * beside it that loads this script.
 */
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { run } from './process.mjs';

/**
 * Loads the script by an absolute path, so the folder must be served as the root of a site.
 */
const page = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Gallery</title>
<style>html, body, #root { height: 100%; margin: 0 } #root { display: flex }</style>
<div id="root"></div>
<script src="/index.js"></script>
</html>
`;

/** Bundles the widget gallery, which has an entry of its own, for the browser. */
export async function exportGallery(folder) {
  const { code, output } = await run(
    'expo',
    [
      ...['export:embed', '--platform', 'web', '--dev', 'false', '--entry-file', 'gallery/index.tsx'],
      ...['--bundle-output', join(folder, 'index.js'), '--assets-dest', folder],
    ],
    { env: { CI: '1', EXPO_NO_TELEMETRY: '1' } },
  );
  // The collected output goes into the error, as `run` prints nothing itself.
  if (code !== 0) throw new Error(`The gallery could not be bundled:\n${output}`);
  await writeFile(join(folder, 'index.html'), page);
}
