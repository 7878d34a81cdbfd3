/**
 * Some pages are separate programs that run in a frame. Each is bundled with its library into one text. A Babel plugin
 * inserts that text into the app, because both Metro and Jest build with Babel.
 */
const { createHash } = require('node:crypto');
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const projectRoot = join(__dirname, '..');

/** The global names that are replaced by the pages' texts, with the folder of each page in src/. */
const PAGES = { BUNDLED_CHART_PAGE: 'chartPage', BUNDLED_SIGNATURE_PAGE: 'signaturePage' };

/** The text of a page. `checked` uses the chart library's development build, which validates its data. */
function bundlePage(folder, { checked = false } = {}) {
  const { buildSync } = require('esbuild');
  const program = join(projectRoot, 'src', folder, 'program');
  const { outputFiles } = buildSync({
    entryPoints: [join(program, 'main.ts')],
    bundle: true,
    write: false,
    minify: true,
    charset: 'utf8',
    target: 'es2020', // supported by the web views of older phones
    logLimit: 5,
    conditions: checked ? ['development'] : [],
    tsconfig: join(projectRoot, 'tsconfig.json'),
  });
  const html = readFileSync(join(program, 'page.html'), 'utf8');
  return html.replace('<!-- program -->', () => `<script>${outputFiles[0].text}</script>`);
}

/** A hash of all sources of the pages. Build caches need it, because the pages aren't imported as modules. */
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
