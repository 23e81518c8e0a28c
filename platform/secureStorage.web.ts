/**
 * Browsers have no key store. The page's storage only keeps developers signed in when they reload
 * the page. Members use the Android app.
 */
export const secureStorage = {
  get: async (key: string): Promise<string | null> => window.localStorage.getItem(`secure.${key}`),
  set: async (key: string, value: string): Promise<void> =>
    window.localStorage.setItem(`secure.${key}`, value),
  remove: async (key: string): Promise<void> => window.localStorage.removeItem(`secure.${key}`),
};
