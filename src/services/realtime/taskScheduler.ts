import { monotonicNow } from '@/utils/monotonicTime';
import type { Remover } from '@/utils/types';

const DEFAULT_JITTER_MS = 300;
const DEFAULT_PRIORITY = 5;
const DEFAULT_MAX_RETRIES = 3;
const LONGEST_RETRY_DELAY_MS = 1000;
const PAUSE_MS = 24 * 60 * 60 * 1000;

export interface ScheduledTask {
  id: string;
  /** Time between the starts of two runs. */
  checkInterval: number;
  executor: () => unknown;
  /** Upper bound of the random delay added to each next run, so that tasks spread out. */
  jitterMs?: number;
  /** Lower numbers run earlier within a tick. */
  priority?: number;
  category?: string;
  maxRetries?: number;
  runImmediately?: boolean;
  canRunAtBackground?: boolean;
  /** After this long without `markActive`, `onTimeout` is called once. */
  timeout?: number;
  onTimeout?: () => void;
}

/** A registered task with what the scheduler keeps about it. */
export interface TaskRecord extends ScheduledTask {
  priority: number;
  category: string;
  maxRetries: number;
  nextRunAt: number;
  /** The last successful run; 0 before the first. */
  lastRun: number;
  lastActive: number;
  isTimeout: boolean;
  /** Failures in a row. */
  retryCount: number;
  isExecuting: boolean;
}

export interface TaskStats {
  total: number;
  byCategory: Record<string, number>;
  byPriority: Record<number, number>;
  failed: number;
}

/** One timer for all periodic work of the app. */
export class TaskScheduler {
  private tasks = new Map<string, TaskRecord>();
  private intervalId: ReturnType<typeof setInterval> | undefined;
  private isPaused = false;
  private isAppInForeground = true;

  start(tickMs = 1000) {
    this.intervalId ??= setInterval(() => this.checkTasks(), tickMs);
  }

  stop() {
    clearInterval(this.intervalId);
    this.intervalId = undefined;
  }

  pause() {
    this.isPaused = true;
  }

  resume() {
    this.isPaused = false;
  }

  /** An id that is present is replaced. The remover takes away this registration only, not one that replaced it. */
  addTask(task: ScheduledTask): Remover {
    const now = monotonicNow();
    const record: TaskRecord = {
      ...task,
      priority: task.priority ?? DEFAULT_PRIORITY,
      category: task.category ?? 'default',
      maxRetries: task.maxRetries ?? DEFAULT_MAX_RETRIES,
      nextRunAt: task.runImmediately ? now : nextRun(task, now),
      lastRun: 0,
      lastActive: now,
      isTimeout: false,
      retryCount: 0,
      isExecuting: false,
    };
    this.tasks.set(task.id, record);
    if (task.runImmediately && this.isAllowed(record)) this.executeTask(record, now);
    return () => {
      if (this.tasks.get(task.id) === record) this.tasks.delete(task.id);
    };
  }

  removeTask(id: string) {
    this.tasks.delete(id);
  }

  markActive(id: string) {
    const task = this.tasks.get(id);
    if (task) Object.assign(task, { lastActive: monotonicNow(), isTimeout: false });
  }

  updateTask(id: string, changes: Partial<Omit<ScheduledTask, 'id'>>) {
    const task = this.tasks.get(id);
    if (!task) return;
    const checkInterval = changes.checkInterval || task.checkInterval;
    Object.assign(task, changes, { checkInterval });
    task.nextRunAt = nextRun(task, monotonicNow());
  }

  getTaskInfo(id: string): TaskRecord | undefined {
    return this.tasks.get(id);
  }

  getAllTasks(): TaskRecord[] {
    return [...this.tasks.values()];
  }

  getTasksByCategory(category: string): TaskRecord[] {
    return this.getAllTasks().filter((task) => task.category === category);
  }

  getTaskStats(): TaskStats {
    const stats: TaskStats = { total: this.tasks.size, byCategory: {}, byPriority: {}, failed: 0 };
    for (const { category, priority, retryCount } of this.tasks.values()) {
      stats.byCategory[category] = (stats.byCategory[category] ?? 0) + 1;
      stats.byPriority[priority] = (stats.byPriority[priority] ?? 0) + 1;
      if (retryCount > 0) stats.failed += 1;
    }
    return stats;
  }

  /** Runs in flight go on; tasks added to the category later are not held back. */
  pauseCategory(category: string) {
    for (const task of this.getTasksByCategory(category)) task.nextRunAt = monotonicNow() + PAUSE_MS;
  }

  resumeCategory(category: string) {
    for (const task of this.getTasksByCategory(category)) task.nextRunAt = nextRun(task, monotonicNow());
  }

  clearAllTasks() {
    this.tasks.clear();
  }

  clearTasksByCategory(category: string) {
    for (const task of this.getTasksByCategory(category)) this.tasks.delete(task.id);
  }

  setAppState(isInForeground: boolean) {
    this.isAppInForeground = isInForeground;
  }

  /** One tick: starts all due tasks without awaiting them. */
  checkTasks() {
    if (this.isPaused) return;
    const now = monotonicNow();
    for (const task of this.getAllTasks().sort((a, b) => a.priority - b.priority)) {
      const allowed = this.isAllowed(task);
      if (now >= task.nextRunAt && !task.isExecuting) {
        if (allowed) this.executeTask(task, now);
        else task.nextRunAt = nextRun(task, now); // postponed, never caught up on return
      }
      if (allowed && this.isRegistered(task)) checkTimeout(task, now);
    }
  }

  private isAllowed(task: TaskRecord) {
    return task.canRunAtBackground || this.isAppInForeground;
  }

  private executeTask(task: TaskRecord, now: number) {
    if (task.isExecuting || !this.isRegistered(task)) return;
    task.isExecuting = true;
    task.nextRunAt = nextRun(task, now); // before the run: intervals count from start to start
    const finish = (at: number) => Object.assign(task, { lastRun: at, retryCount: 0, isExecuting: false });
    try {
      const result = task.executor();
      if (isPromise(result)) {
        result.then(
          () => finish(monotonicNow()),
          (error) => this.handleTaskError(task, error, now),
        );
      } else {
        finish(now);
      }
    } catch (error) {
      this.handleTaskError(task, error, now);
    }
  }

  private handleTaskError(task: TaskRecord, error: unknown, startedAt: number) {
    task.isExecuting = false;
    if (!this.isRegistered(task)) return;
    const { id, maxRetries } = task;
    console.error(`[TaskScheduler] Error executing task ${id}:`, error);
    if (task.retryCount < maxRetries) {
      task.retryCount += 1;
      console.warn(`[TaskScheduler] Retrying task ${id} (${task.retryCount}/${maxRetries})`);
      task.nextRunAt = startedAt + Math.min(LONGEST_RETRY_DELAY_MS, task.checkInterval / 2) + jitter(task);
      return;
    }
    console.error(`[TaskScheduler] Task ${id} failed after ${maxRetries} retries, removing from scheduler`);
    this.tasks.delete(id);
  }

  /** False once the task was removed or another one took its id: the result of its run is then ignored. */
  private isRegistered(task: TaskRecord) {
    return this.tasks.get(task.id) === task;
  }
}

/** Not `instanceof Promise`: an async function's promise may be of another class than the global one. */
const isPromise = (result: unknown): result is Promise<unknown> =>
  typeof (result as Promise<unknown> | undefined)?.then === 'function';

const nextRun = (task: ScheduledTask, now: number) => now + task.checkInterval + jitter(task);

function jitter({ jitterMs = DEFAULT_JITTER_MS }: ScheduledTask) {
  return jitterMs > 0 ? Math.floor(Math.random() * jitterMs) : 0;
}

function checkTimeout(task: TaskRecord, now: number) {
  if (!task.timeout || !task.onTimeout || task.isTimeout || now - task.lastActive < task.timeout) return;
  task.isTimeout = true;
  try {
    task.onTimeout();
  } catch (error) {
    console.error(`[TaskScheduler] Error executing timeout handler for task ${task.id}:`, error);
  }
}

export const globalTaskScheduler = new TaskScheduler();
