import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const projectRoot = fileURLToPath(new URL('../..', import.meta.url));

/** Commands of packages, started by their scripts, since npx is a batch file on Windows, which `spawn` can't start. */
const SCRIPTS = {
  biome: '@biomejs/biome/bin/biome',
  expo: 'expo/bin/cli',
  jest: 'jest/bin/jest.js',
  'playwright-core': 'playwright-core/cli.js',
  tsc: 'typescript/bin/tsc',
};

/** Windows has none: there, child processes end with their console or their parent. */
const hasProcessGroups = process.platform !== 'win32';

const running = new Set();

/** Starts a command in its own process group, so that its child processes can be stopped with it. */
export function start(command, args, { env = {}, ...options } = {}) {
  const script = SCRIPTS[command] && join(projectRoot, 'node_modules', SCRIPTS[command]);
  const child = spawn(script ? 'node' : command, script ? [script, ...args] : args, {
    cwd: projectRoot,
    stdio: 'inherit',
    detached: hasProcessGroups,
    ...options,
    env: { ...process.env, ...env },
  });
  running.add(child);
  child.once('exit', () => running.delete(child));
  return child;
}

/** Runs a command to its end, or to the time limit if it has one, and resolves to its exit code and output. */
export function run(command, args, { timeLimitMs, ...options } = {}) {
  return new Promise((resolve) => {
    const child = start(command, args, { stdio: ['ignore', 'pipe', 'pipe'], ...options });
    let output = '';
    const limit =
      timeLimitMs &&
      setTimeout(() => {
        output += `Stopped after ${timeLimitMs / 1000} s.\n`;
        stop(child, 'SIGKILL');
      }, timeLimitMs);
    const collect = (chunk) => {
      output += chunk;
    };
    child.stdout?.on('data', collect);
    child.stderr?.on('data', collect);
    child.once('error', (error) => resolve({ code: 127, output: `${output}${error.message}\n` }));
    child.once('close', (code) => {
      clearTimeout(limit);
      resolve({ code: code ?? 1, output });
    });
  });
}

/** Stops a process with its child processes. */
function stop(child, signal = 'SIGTERM') {
  try {
    process.kill(hasProcessGroups ? -child.pid : child.pid, signal);
  } catch {
    // the process has ended meanwhile
  }
}

/** The output of a git command, empty when it fails: there may be no git, or no repository. */
export async function askGit(args, folder = projectRoot) {
  const { code, output } = await run('git', args, { cwd: folder });
  return code === 0 ? output.trim() : '';
}

export function stopAll() {
  for (const child of running) stop(child);
}

/** Stops all started processes on Ctrl-C or when the terminal is closed. */
export function stopAllOnExit() {
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
    process.once(signal, () => {
      stopAll();
      process.exit(signal === 'SIGINT' ? 0 : 143);
    });
  }
}
