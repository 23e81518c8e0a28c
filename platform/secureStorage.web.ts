/**
 * A browser has no key store of its own. The page's storage keeps a developer signed in over a
 * reload; the app for members is the Android one.
 */
export const secureStorage = {
  get: async (key: string): Promise<string | null> => window.localStorage.getItem(`secure.${key}`),
  set: async (key: string, value: string): Promise<void> =>
    window.localStorage.setItem(`secure.${key}`, value),
  remove: async (key: string): Promise<void> => window.localStorage.removeItem(`secure.${key}`),
};
