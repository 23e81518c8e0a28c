import { Store } from '@/utils/store';

const names = new Store<ReadonlySet<string>>(new Set());

/**
 * The names of everything that is being sent now, from any page, so that no other page sends it
 * too.
 */
export const inFlight = {
  names,

  has: (name: string): boolean => names.get().has(name),

  async send<T>(name: string, work: () => Promise<T>): Promise<T> {
    names.set(new Set(names.get()).add(name));
    try {
      return await work();
    } finally {
      names.set(new Set([...names.get()].filter((other) => other !== name)));
    }
  },
};
