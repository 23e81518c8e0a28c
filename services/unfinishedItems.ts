import { useEffect } from 'react';
import type { Id } from '@/api/methods/route';
import { useStore } from '@/utils/store';
import { unfinishedWork } from './unfinishedWork';

/**
 * Stores one kind of thing that the signed-in member has begun or paid for, such as rounds,
 * payments or gift boxes, each by its id. It stays on this phone until it is dropped, even if the
 * app restarts.
 *
 * Members keep these records when they update the app, so a new field can be missing and an old one
 * can't change its meaning. `e2e/stored.test.ts` opens the app with those of the first version.
 */
export class UnfinishedItems<T extends object> {
  constructor(private readonly kind: string) {}

  find = (id: Id) => unfinishedWork.store.get()[this.nameOf(id)] as T | undefined;

  all = (entries = unfinishedWork.store.get()) =>
    unfinishedWork.listOwn<T>(`${this.kind} `, entries);

  /** Also returns the items of earlier runs and other tabs. */
  async read(): Promise<T[]> {
    await unfinishedWork.read();
    return this.all();
  }

  /** Stores an item. Replaces an earlier one with the same id. */
  store = (id: Id, item: T): Promise<void> => unfinishedWork.keep(this.nameOf(id), item);

  drop = (id: Id): Promise<void> => unfinishedWork.keep(this.nameOf(id), undefined);

  private nameOf = (id: Id): string => unfinishedWork.nameOf(`${this.kind} ${id}`);
}

export function useUnfinished<T extends object>(items: UnfinishedItems<T>, id: Id): T | undefined {
  useEffect(() => void unfinishedWork.read(), []);
  return useStore(unfinishedWork.store, () => items.find(id));
}

export function useAllUnfinished<T extends object>(items: UnfinishedItems<T>): T[] {
  useEffect(() => void unfinishedWork.read(), []);
  return items.all(useStore(unfinishedWork.store));
}
