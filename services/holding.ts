import { useEffect } from 'react';
import type { Id } from '../api/methods/row';
import { useStore } from '../utils/store';
import { unanswered } from './unanswered';

/**
 * What the signed-in member has begun or paid for, such as rounds, payments and gift boxes: one kind
 * of it, each by its id. It lies on this phone until it is dropped, also when the app is started anew.
 */
export class Holding<T extends object> {
  constructor(private readonly kind: string) {}

  find = (id: Id) => unanswered.store.get()[this.nameOf(id)] as T | undefined;

  all = (among = unanswered.store.get()) => unanswered.own<T>(`${this.kind} `, among);

  /** With those of earlier runs and of other tabs. */
  async read(): Promise<T[]> {
    await unanswered.read();
    return this.all();
  }

  /** Takes the place of the one before. */
  hold = (id: Id, thing: T): Promise<void> => unanswered.keep(this.nameOf(id), thing);

  drop = (id: Id): Promise<void> => unanswered.keep(this.nameOf(id), undefined);

  private nameOf = (id: Id): string => unanswered.nameOf(`${this.kind} ${id}`);
}

export function useHeld<T extends object>(things: Holding<T>, id: Id): T | undefined {
  useEffect(() => void unanswered.read(), []);
  return useStore(unanswered.store, () => things.find(id));
}

export function useAllHeld<T extends object>(things: Holding<T>): T[] {
  useEffect(() => void unanswered.read(), []);
  return things.all(useStore(unanswered.store));
}
