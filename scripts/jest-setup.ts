// Settings come from the app's configuration, which tests don't read.
jest.mock('../platform/settings', () => ({
  BACKEND_ORIGIN: 'https://backend.test',
  PUBLIC_WEB_ORIGIN: 'https://www.test',
  APP_VERSION: '1.20.91',
  DISTRIBUTION: 'direct',
  IS_PLAY_BUILD: false,
  APK_DOWNLOAD_URL: 'https://backend.test/downloads/brivano-latest.apk',
  PUSH_PROJECT_ID: '',
}));
