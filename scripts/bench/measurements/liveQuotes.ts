import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { projectRoot, run } from '../../lib/process.mjs';

/** Frames of 50 quotes on their way through the shared channel to 20 subscribers. */
export async function measure(): Promise<string[]> {
  const result = join(mkdtempSync(join(tmpdir(), 'bench-')), 'ratio');
  const { code, output } = await run('npx', ['jest', '--testMatch', '**/liveQuotes.jest.ts'], {
    cwd: projectRoot,
    env: { BENCH_RESULT: result },
  });
  if (code !== 0) throw new Error(`The measurement failed:\n${output}`);
  return [`reading and handing on live quotes, against JSON.parse alone: ${readFileSync(result, 'utf8')}`];
}
