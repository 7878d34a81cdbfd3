/*
 * Each change restarts the timer, so only a value unchanged for `pauseMs` is returned; the first
 * one is returned at once.
 */
import { useEffect, useState } from 'react';

/** A debounced value. */
export function useSettled<Value>(value: Value, pauseMs: number): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), pauseMs);
    return () => clearTimeout(timer);
  }, [value, pauseMs]);
  return settled;
}
