/**
 * Some pages are programs of their own: they run in a frame and reach the app as one text, program and library
 * included. Metro and Jest both build with Babel, so a Babel plugin puts that text where the app names it.
 */
const { createHash } = require('node:crypto');
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const projectRoot = join(__dirname, '..');

/** The names that stand for the pages, and the folder of each in src/. */
const PAGES = { BUNDLED_CHART_PAGE: 'chartPage', BUNDLED_SIGNATURE_PAGE: 'signaturePage' };

/** The page as one text. With `checked` the chart library refuses data that it would otherwise draw as rubbish. */
function bundlePage(folder, { checked = false } = {}) {
  const { buildSync } = require('esbuild');
  const program = join(projectRoot, 'src', folder, 'program');
  const { outputFiles } = buildSync({
    entryPoints: [join(program, 'main.ts')],
    bundle: true,
    write: false,
    minify: true,
    charset: 'utf8',
    target: 'es2020', // what the web views of older phones understand
    logLimit: 5,
    conditions: checked ? ['development'] : [],
    tsconfig: join(projectRoot, 'tsconfig.json'),
  });
  const html = readFileSync(join(program, 'page.html'), 'utf8');
  return html.replace('<!-- program -->', () => `<script>${outputFiles[0].text}</script>`);
}

/** Changes with everything that goes into the pages. Caches of built modules need it: to them a page is no import. */
function framePagesVersion() {
  const hash = createHash('sha256');
  for (const name of Object.values(PAGES)) {
    const folder = join(projectRoot, 'src', name);
    const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort();
    for (const file of files) if (/\.\w+$/.test(file)) hash.update(readFileSync(join(folder, file)));
  }
  return hash.update(readFileSync(join(projectRoot, 'package-lock.json'))).digest('hex');
}

/** Babel plugin: `BUNDLED_CHART_PAGE` becomes the text of that page. */
const inlineFramePages = ({ types }) => ({
  visitor: {
    ReferencedIdentifier(path) {
      const { name } = path.node;
      if (Object.hasOwn(PAGES, name)) path.replaceWith(types.stringLiteral(bundlePage(PAGES[name])));
    },
  },
});

module.exports = { bundlePage, framePagesVersion, inlineFramePages };
