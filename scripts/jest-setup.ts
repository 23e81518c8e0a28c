// Settings come from the app's configuration, which tests don't read.
jest.mock('../platform/settings', () => ({
  BACKEND_ORIGIN: 'https://backend.test',
  PUBLIC_WEB_ORIGIN: 'https://www.test',
  SUPPORT_EMAIL: 'support@test',
  BAZELO_ORIGIN: 'https://bazelo.test',
  PROFILE_ORIGINS: { tiktok: 'https://tiktok.test', linkedin: 'https://linkedin.test' },
  MAPS: 'https://maps.test',
  MAPS_SEARCH: 'https://maps.test/search/',
  APP_VERSION: '1.20.91',
  DISTRIBUTION: 'direct',
  IS_PLAY_BUILD: false,
  APK_DOWNLOAD_URL: 'https://backend.test/downloads/brivano-latest.apk',
  SYNTHETIC_EMAIL_DOMAIN: 'phone.test',
  PUSH_PROJECT_ID: '',
  GOOGLE_CLIENT_ID: 'client 1',
  GOOGLE_REDIRECT_URI: 'https://backend.test/response',
  GOOGLE_AUTH_ORIGIN: 'https://google.test',
  HAS_MAP: true,
}));

// The phone's own cookies; a test has none.
jest.mock('../platform/cookies', () => ({ clearCookies: () => {} }));

// The phone's own needs a phone: nothing is stored unless a test says how.
jest.mock('../platform/storage', () => ({ storage: {} }));

// In memory: signing in and out leaves what it would leave on a phone.
jest.mock('../platform/secureStorage');

// The phone's own brings along a `fetch` that needs a phone.
jest.mock('../platform/random', () => jest.requireActual('../platform/random.web'));

// The icon font would load by itself and redraw each glyph in the middle of a test.
jest.mock('../platform/Icon', () => ({ Icon: () => null, iconNamed: () => undefined }));

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

// Of two pieces side by side with one key, React leaves the first on the page for good.
const { error } = console;
console.error = (...said: unknown[]) => {
  if (String(said[0]).includes('children with the same key')) throw new Error(said.join(' '));
  error(...said);
};

type Drawn = string | null | Drawn[] | { type: string; children: Drawn[] | null };

/** Texts outside of a text element: over them Android ends the app, while browsers draw them. */
function looseTexts(drawn: Drawn, within?: string): string[] {
  if (typeof drawn === 'string') return within === 'Text' ? [] : [drawn];
  if (Array.isArray(drawn)) return drawn.flatMap((one) => looseTexts(one, within));
  return looseTexts(drawn?.children ?? [], drawn?.type);
}

// Whatever a test draws is checked at its end, before the library's own hook takes it away.
jest.doMock('@testing-library/react-native', () => {
  let library: typeof import('@testing-library/react-native') | undefined;
  afterEach(() => {
    const { screen } = library ?? {};
    if (screen && !screen.isDetached) expect(looseTexts(screen.toJSON())).toEqual([]);
  });
  library = jest.requireActual('@testing-library/react-native');
  // On a fresh machine the first drawing also waits for modules to be compiled.
  library?.configure({ asyncUtilTimeout: 10_000 });
  return library;
});
