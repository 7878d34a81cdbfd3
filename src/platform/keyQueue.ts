/** Runs tasks on the same key one after another; tasks on different keys don't wait for each other. */
export interface KeyQueue {
  /** Runs the task once every earlier task on this key has ended. */
  inTurn<T>(key: string, task: () => Promise<T>): Promise<T>;
  /** Runs the task alone: after all earlier tasks on any key, and before all later ones. */
  alone<T>(task: () => Promise<T>): Promise<T>;
}

export function createKeyQueue(): KeyQueue {
  const lastOfKey = new Map<string, Promise<unknown>>();
  let lastAlone: Promise<unknown> = Promise.resolve();

  return {
    inTurn(key, task) {
      const result = (lastOfKey.get(key) ?? lastAlone).then(task);
      const ended = result
        .catch(() => {}) // the caller gets the error; the next task runs all the same
        .then(() => {
          if (lastOfKey.get(key) === ended) lastOfKey.delete(key);
        });
      lastOfKey.set(key, ended);
      return result;
    },
    alone(task) {
      const result = Promise.all([lastAlone, ...lastOfKey.values()]).then(task);
      lastOfKey.clear();
      lastAlone = result.catch(() => {});
      return result;
    },
  };
}
