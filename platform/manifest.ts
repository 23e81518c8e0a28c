import Constants from 'expo-constants';

/** The content of `app.config.js`. In the web version, what only phones need is left out. */
export const manifest: unknown = Constants.expoConfig;
