import { toChinaTime } from '@/utils/chinaTime';

/** The back end's clock. Tests can set it. It also owns all timers, so that stopping it leaves none running. */
export class Clock {
  private shiftMs = 0;
  private timers = new Set<NodeJS.Timeout>();

  /** Epoch milliseconds. */
  now() {
    return Date.now() + this.shiftMs;
  }

  /** Sets the time; it runs on from there. Running timers keep their real length. */
  set(epochMs: number) {
    this.shiftMs = epochMs - Date.now();
  }

  after(ms: number, action: () => void): () => void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      action();
    }, ms);
    return this.own(timer);
  }

  every(ms: number, action: () => void): () => void {
    return this.own(setInterval(action, ms));
  }

  stop() {
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
  }

  /** "YYYY-MM-DD" in China. */
  day(epochMs = this.now()) {
    return toChinaTime(epochMs).date;
  }

  /** "YYYY-MM-DD HH:mm:ss" in China. */
  dateTime(epochMs = this.now()) {
    const { date, time } = toChinaTime(epochMs);
    return `${date} ${time}`;
  }

  private own(timer: NodeJS.Timeout) {
    timer.unref();
    this.timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.timers.delete(timer);
    };
  }
}
