import { useSyncExternalStore } from 'react';

export type Listener<T> = (value: T) => void;

/** A value that is kept until the app closes, with its subscribers. */
export class Store<T> {
  private readonly listeners = new Set<Listener<T>>();

  constructor(private value: T) {}

  get = (): T => this.value;

  set(value: T): void {
    if (Object.is(value, this.value)) return;
    this.value = value;
    for (const listener of [...this.listeners]) {
      // Another listener may have unsubscribed this one.
      if (this.listeners.has(listener)) this.notify(listener);
    }
  }

  /**
   * Calls the listener with the current value and after each change. Returns a function that
   * unsubscribes it.
   */
  subscribe(listener: Listener<T>): () => void {
    // Wrapped, so that the same function can subscribe twice.
    const subscriber: Listener<T> = (value) => listener(value);
    this.listeners.add(subscriber);
    this.notify(subscriber);
    return () => {
      this.listeners.delete(subscriber);
    };
  }

  get isWatched(): boolean {
    return this.listeners.size > 0;
  }

  /** If one listener throws, the others must still get the change. */
  private notify(listener: Listener<T>): void {
    try {
      listener(this.value);
    } catch (error) {
      console.warn('[store] a subscriber failed:', error);
    }
  }
}

/** What `useStore` accepts: a `Store`, or any object with the same two functions. */
export interface Readable<T> {
  get: () => T;
  subscribe(listener: Listener<T>): () => void;
}

export function useStore<T>(store: Readable<T>): T;
export function useStore<T, S>(store: Readable<T>, pick: (value: T) => S): S;
/**
 * Renders the component again only if the picked part changes. Pick plain values, not new objects.
 */
export function useStore<T, S>(store: Readable<T>, pick?: (value: T) => S): T | S {
  const read = () => (pick ? pick(store.get()) : store.get());
  return useSyncExternalStore((onChange) => store.subscribe(onChange), read, read);
}
