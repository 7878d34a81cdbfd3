import { readdirSync } from 'node:fs';
import { join } from 'node:path';

const FOLDERS = ['builds', 'e2e', 'gallery', 'scripts', 'server', 'src'];

/** Where file names ignore case, as on Macs and Windows, `./button` could be either of two such modules. */
it('has no two names in one folder that differ only in case, endings aside', () => {
  const paths = FOLDERS.flatMap((folder) =>
    readdirSync(join(__dirname, '..', folder), { recursive: true, encoding: 'utf8' }).map((path) => join(folder, path)),
  );
  const modules = [...new Set(paths.map((path) => path.replace(/\.[^/\\]*$/, '')))];
  const twins = new Map(modules.map((name) => [name.toLowerCase(), name]));
  const pairs = modules.map((name) => [name, twins.get(name.toLowerCase())]);
  expect(pairs.filter(([name, twin]) => name !== twin)).toEqual([]);
});
