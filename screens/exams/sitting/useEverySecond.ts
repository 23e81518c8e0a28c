import { useSyncExternalStore } from 'react';

/** Calls `read` every second, and renders only when its result has changed. */
export function useEverySecond<T extends number | boolean>(read: () => T): T {
  return useSyncExternalStore(everySecond, read, read);
}

function everySecond(onSecond: () => void): () => void {
  const timer = setInterval(onSecond, 1000);
  return () => clearInterval(timer);
}
