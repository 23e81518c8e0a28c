// Settings come from the app's configuration, which tests don't read.
jest.mock('../platform/settings', () => ({
  BACKEND_ORIGIN: 'https://backend.test',
  PUBLIC_WEB_ORIGIN: 'https://www.test',
  APP_VERSION: '1.20.91',
  DISTRIBUTION: 'direct',
  IS_PLAY_BUILD: false,
  APK_DOWNLOAD_URL: 'https://backend.test/downloads/brivano-latest.apk',
  PUSH_PROJECT_ID: '',
  GOOGLE_CLIENT_ID: 'client 1',
  GOOGLE_REDIRECT_URI: 'https://backend.test/response',
  GOOGLE_AUTH_ORIGIN: 'https://google.test',
}));

// The icon font would load by itself and redraw each glyph in the middle of a test.
jest.mock('../platform/Icon', () => ({ Icon: () => null }));

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
