/**
 * The chart page is a program of its own: it runs in a frame and reaches the app as one text, program and library
 * included. Metro and Jest both build with Babel, so a Babel plugin puts that text where the app names it.
 */
const { createHash } = require('node:crypto');
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const projectRoot = join(__dirname, '..');
const program = join(projectRoot, 'src/chartPage/program');

/** The page as one text. With `checked` the library refuses data that it would otherwise draw as rubbish. */
function bundleChartPage({ checked = false } = {}) {
  const { buildSync } = require('esbuild');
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

/** Changes with everything that goes into the page. Caches of built modules need it: to them the page is no import. */
function chartPageVersion() {
  const files = readdirSync(join(program, '..'), { recursive: true, encoding: 'utf8' }).sort();
  const hash = createHash('sha256');
  for (const file of files) if (/\.\w+$/.test(file)) hash.update(readFileSync(join(program, '..', file)));
  return hash.update(readFileSync(join(projectRoot, 'package-lock.json'))).digest('hex');
}

/** Babel plugin: `BUNDLED_CHART_PAGE` becomes the text of the page. */
const inlineChartPage = ({ types }) => ({
  visitor: {
    ReferencedIdentifier(path) {
      if (path.node.name === 'BUNDLED_CHART_PAGE') path.replaceWith(types.stringLiteral(bundleChartPage()));
    },
  },
});

module.exports = { bundleChartPage, chartPageVersion, inlineChartPage };
