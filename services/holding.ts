import { useEffect } from 'react';
import type { Id } from '../api/methods/row';
import { useStore } from '../utils/store';
import { leftOnPhone } from './leftOnPhone';

/**
 * Stores one kind of thing that the signed-in member has begun or paid for, such as rounds,
 * payments or gift boxes, each by its id. It stays on this phone until it is dropped, even if the
 * app restarts.
 *
 * Members keep these records when they update the app, so a new field can be missing and an old one
 * can't change its meaning. `e2e/stored.test.ts` opens the app with those of the first version.
 */
export class Holding<T extends object> {
  constructor(private readonly kind: string) {}

  find = (id: Id) => leftOnPhone.store.get()[this.nameOf(id)] as T | undefined;

  all = (among = leftOnPhone.store.get()) => leftOnPhone.own<T>(`${this.kind} `, among);

  /** Also returns those of earlier runs and other tabs. */
  async read(): Promise<T[]> {
    await leftOnPhone.read();
    return this.all();
  }

  /** Replaces the earlier one with this id. */
  hold = (id: Id, thing: T): Promise<void> => leftOnPhone.keep(this.nameOf(id), thing);

  drop = (id: Id): Promise<void> => leftOnPhone.keep(this.nameOf(id), undefined);

  private nameOf = (id: Id): string => leftOnPhone.nameOf(`${this.kind} ${id}`);
}

export function useHeld<T extends object>(things: Holding<T>, id: Id): T | undefined {
  useEffect(() => void leftOnPhone.read(), []);
  return useStore(leftOnPhone.store, () => things.find(id));
}

export function useAllHeld<T extends object>(things: Holding<T>): T[] {
  useEffect(() => void leftOnPhone.read(), []);
  return things.all(useStore(leftOnPhone.store));
}
