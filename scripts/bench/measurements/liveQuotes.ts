/*
 * Runs the Jest test in a process of its own and reads back the finding that it wrote into a fresh
 * temporary folder.
 */
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { projectRoot, run } from '../../lib/process.mjs';
import type { Finding } from '../compare';

/** Measures frames of 50 quotes on the shared channel, with 20 subscribers. */
export async function measure(): Promise<Finding[]> {
  const result = join(mkdtempSync(join(tmpdir(), 'bench-')), 'finding.json');
  const { code, output } = await run('jest', ['--testMatch', '**/liveQuotes.jest.ts'], {
    cwd: projectRoot,
    env: { BENCH_RESULT: result },
  });
  // Comes before reading, since a test that failed early has written no file.
  if (code !== 0) throw new Error(`The measurement failed:\n${output}`);
  return [JSON.parse(readFileSync(result, 'utf8'))];
}
