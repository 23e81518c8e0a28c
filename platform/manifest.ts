import Constants from 'expo-constants';

/** What `app.config.js` says, for the web without what concerns phones alone. */
export const manifest: unknown = Constants.expoConfig;
