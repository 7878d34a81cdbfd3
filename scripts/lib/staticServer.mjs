import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';

const TYPES = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.css': 'text/css',
  '.ico': 'image/x-icon',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
};

/**
 * Serves an exported web build on loopback; unknown paths get its index page.
 * `replace` exchanges one text in the scripts: a build carries its back end's address, and each test has its own.
 * @param {string} folder
 * @param {{ port?: number, replace?: { from: string, to: string } }} [options]
 */
export async function serveFolder(folder, { port = 0, replace } = {}) {
  const server = createServer(async (request, response) => {
    const path = normalize(decodeURIComponent(new URL(request.url, 'http://localhost').pathname));
    const { file, body } = await read(join(folder, path)).catch(() => read(join(folder, 'index.html')));
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    const isScript = extname(file) === '.js';
    response.writeHead(200, { 'Content-Type': type });
    response.end(replace && isScript ? body.toString().replaceAll(replace.from, replace.to) : body);
  });
  await new Promise((resolve) => server.listen(port, '127.0.0.1', resolve));
  return {
    url: `http://localhost:${server.address().port}`,
    stop: () => {
      server.closeAllConnections();
      return new Promise((resolve) => server.close(resolve));
    },
  };
}

const read = async (file) => ({ file, body: await readFile(file) });
