/**
 * Keeps values in one map behind mock functions; clearing the mocks' calls doesn't empty it, so
 * values stay until they are removed.
 */
const stored = new Map<string, string>();

/** The phone's secure storage, in memory. */
export const secureStorage = {
  get: jest.fn(async (key: string) => stored.get(key) ?? null),
  set: jest.fn(async (key: string, value: string) => {
    stored.set(key, value);
  }),
  remove: jest.fn(async (key: string) => {
    stored.delete(key);
  }),
};
