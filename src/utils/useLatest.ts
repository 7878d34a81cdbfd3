import { useLayoutEffect, useRef } from 'react';

/** Reads a value as of the latest render, for work that goes on after the render that started it. */
export function useLatest<Value>(value: Value): () => Value {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return () => latest.current;
}
