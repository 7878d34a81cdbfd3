const EDITING_PAUSE_MS = 300;

/** Sends changed fields to the server one at a time, because each request has to name the field that has changed. */
export function createRecalculations(recalculate: (code: string, signal: AbortSignal) => Promise<void>) {
  /** Oldest change first. */
  const waiting = new Set<string>();
  let pause: ReturnType<typeof setTimeout> | undefined;
  let running: { code: string; controller: AbortController } | undefined;
  let all: Promise<void> | undefined;

  async function runAll() {
    for (const code of waiting) {
      if (pause) break; // the customer is editing again
      waiting.delete(code);
      const controller = new AbortController();
      running = { code, controller };
      await recalculate(code, controller.signal);
      running = undefined;
    }
  }

  function runNow(): Promise<void> {
    clearTimeout(pause);
    pause = undefined;
    all ??= runAll().finally(() => {
      all = undefined;
    });
    return all;
  }

  return {
    /** Debounced. Aborts a running recalculation for an earlier value of the same field. */
    soon(code: string) {
      if (running?.code === code) running.controller.abort();
      waiting.delete(code);
      waiting.add(code);
      clearTimeout(pause);
      pause = setTimeout(runNow, EDITING_PAUSE_MS);
    },
    now(code: string) {
      waiting.add(code);
      void runNow();
    },
    async settle() {
      while (waiting.size > 0 || all) await runNow();
    },
    stop() {
      clearTimeout(pause);
      waiting.clear();
      running?.controller.abort();
    },
  };
}
