// `npm run bench`: takes every measurement in measurements/. Arguments name single ones: `npm run bench firstPage`.
// Such a file exports `measure()`, which resolves to the lines to print. A ratio above its limit makes the run fail.
import { readdirSync } from 'node:fs';
import { join, parse } from 'node:path';
import { pathToFileURL } from 'node:url';
import { stopAllOnExit } from '../lib/process.mjs';
import type { Finding } from './compare';

async function main() {
  stopAllOnExit();
  const folder = join(__dirname, 'measurements');
  const names = readdirSync(folder).map((file) => parse(file).name);
  const wanted = process.argv.slice(2);
  const unknown = wanted.filter((name) => !names.includes(name));
  if (unknown.length > 0) throw new Error(`No such measurement: ${unknown.join(', ')}. There are ${names.join(', ')}.`);

  for (const name of wanted.length > 0 ? wanted : names) {
    const { measure } = await import(pathToFileURL(join(folder, `${name}.ts`)).href);
    const findings: Finding[] = await measure();
    console.log(`\n${name}\n${findings.map((finding) => `  ${describe(finding)}`).join('\n')}`);
    if (findings.some(isOverLimit)) process.exitCode = 1;
  }
}

const isOverLimit = ({ ratio, limit }: Finding) => ratio !== undefined && limit !== undefined && !(ratio <= limit);

const describe = (finding: Finding) =>
  isOverLimit(finding) ? `${finding.text}\n  ✗ The limit is ${finding.limit}.` : finding.text;

main().catch((error: Error) => {
  console.error(error.message);
  process.exitCode = 1;
});
