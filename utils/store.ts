import { useSyncExternalStore } from 'react';

export type Listener<T> = (value: T) => void;

/** A value that lives as long as the app, and those who follow it. */
export class Store<T> {
  private readonly listeners = new Set<Listener<T>>();

  constructor(private value: T) {}

  get = (): T => this.value;

  set(value: T): void {
    if (Object.is(value, this.value)) return;
    this.value = value;
    for (const listener of [...this.listeners]) {
      // One may have sent another away meanwhile.
      if (this.listeners.has(listener)) this.tell(listener);
    }
  }

  /** Calls the listener at once with the value of now; the answer ends the subscription. */
  subscribe(listener: Listener<T>): () => void {
    // A wrapper of its own, so that the same function may subscribe twice.
    const own: Listener<T> = (value) => listener(value);
    this.listeners.add(own);
    this.tell(own);
    return () => {
      this.listeners.delete(own);
    };
  }

  get watched(): boolean {
    return this.listeners.size > 0;
  }

  /** One follower that fails must not keep the news from the others. */
  private tell(listener: Listener<T>): void {
    try {
      listener(this.value);
    } catch (error) {
      console.warn('[store] a subscriber failed:', error);
    }
  }
}

/** What a component follows: a `Store`, or anything that offers the same two operations. */
export interface Readable<T> {
  get: () => T;
  subscribe(listener: Listener<T>): () => void;
}

export function useStore<T>(store: Readable<T>): T;
export function useStore<T, S>(store: Readable<T>, pick: (value: T) => S): S;
/** Redraws only when the picked part changes; pick plain values, not new objects. */
export function useStore<T, S>(store: Readable<T>, pick?: (value: T) => S): T | S {
  const read = () => (pick ? pick(store.get()) : store.get());
  return useSyncExternalStore((changed) => store.subscribe(changed), read, read);
}
