import type { Page } from 'playwright-core';

/** Longer tasks make scrolling stutter. */
export const SMOOTH_MS = 50;

interface TraceEvent {
  name: string;
  /** Processor time in microseconds. */
  tdur?: number;
}

/** The longest CPU time in ms that a single task of the page took during an action. */
export async function longestTask(page: Page, action: () => Promise<unknown>): Promise<number> {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['toplevel'] });
  await action();
  const { traceEvents } = JSON.parse(String(await browser?.stopTracing()));
  const tasks = (traceEvents as TraceEvent[]).filter(({ name }) => name === 'ThreadControllerImpl::RunTask');
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur / 1000));
}
