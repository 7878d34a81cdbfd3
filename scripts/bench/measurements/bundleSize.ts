/*
 * Exports the builds one after another and adds up the sizes of their files, as they are and
 * compressed. The findings carry neither ratio nor limit, so they inform but cannot make the run
 * fail.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { exportBuild } from '../builds';
import type { Finding } from '../compare';

/** What the user downloads: scripts in the browser, byte code on the phone. */
export async function measure(): Promise<Finding[]> {
  const [app, emptyApp] = [await exportBuild('app', 'web'), await exportBuild('emptyApp', 'web')];
  const android = await exportBuild('app', 'android');
  return [
    `web, before the first page:   ${size(firstScripts(app))}`,
    `web, everything:              ${size(filesOf(app, '.js'))}`,
    `web, an empty app:            ${size(filesOf(emptyApp, '.js'))}`,
    `Android, Hermes byte code:    ${size(filesOf(android, '.hbc'))}`,
  ].map((text) => ({ text }));
}

const filesOf = (folder: string, ending: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith(ending))
    .map((file) => join(folder, file));

/**
 * Finds only tags with `src` as their first attribute. `join` keeps a path with a leading slash
 * inside the folder: /a.js in dist becomes dist/a.js.
 */
const firstScripts = (folder: string) =>
  [...readFileSync(join(folder, 'index.html'), 'utf8').matchAll(/<script src="([^"]+)"/g)].map(([, path = '']) =>
    join(folder, path),
  );

/**
 * Compresses each file by itself and rounds only the sum: two files of 768 bytes make 2 KB.
 */
function size(files: string[]) {
  const contents = files.map((file) => readFileSync(file));
  const kilobytes = (parts: Buffer[]) => Math.round(parts.reduce((sum, { length }) => sum + length, 0) / 1024);
  return `${kilobytes(contents)} KB, ${kilobytes(contents.map((content) => gzipSync(content)))} KB compressed`;
}
