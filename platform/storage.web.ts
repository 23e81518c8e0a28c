/**
 * Keeps values in `localStorage`; as the functions are async, a full store rejects the promise
 * instead of throwing directly.
 */
export const storage = {
  get: async (key: string): Promise<string | null> => window.localStorage.getItem(key),
  set: async (key: string, value: string): Promise<void> => window.localStorage.setItem(key, value),
  remove: async (key: string): Promise<void> => window.localStorage.removeItem(key),
};
