// The settings come from the app's configuration, which tests don't load.
jest.mock('@/platform/settings', () => ({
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

// Tests have no cookies.
jest.mock('@/platform/cookies', () => ({ clearCookies: () => {} }));

// The real storage needs a phone. Tests that store something mock it themselves.
jest.mock('@/platform/storage', () => ({ storage: {} }));

// Stores in memory what a phone would store at a sign-in.
jest.mock('@/platform/secureStorage');

// The Android version also loads a `fetch` that needs a phone.
jest.mock('@/platform/random', () => jest.requireActual('@/platform/random.web'));

// The icon font would finish loading in the middle of a test, and render every icon again.
jest.mock('@/platform/Icon', () => ({ Icon: () => null, iconNamed: () => undefined }));

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

const { error } = console;
console.error = (...args: unknown[]) => {
  const text = String(args[0]);
  // If two siblings have the same key, React may never remove the first one from the page.
  if (text.includes('children with the same key')) throw new Error(args.join(' '));
  // On a busy machine, a list's own timer can end between two steps of a test.
  if (text.includes('not wrapped in act') && args[1] === 'VirtualizedList') return;
  error(...args);
};

type Rendered = string | null | Rendered[] | { type: string; children: Rendered[] | null };

/**
 * Returns the texts outside of a `Text` element. They crash the app on Android, although browsers
 * show them.
 */
function looseTexts(rendered: Rendered, within?: string): string[] {
  if (typeof rendered === 'string') return within === 'Text' ? [] : [rendered];
  if (Array.isArray(rendered)) return rendered.flatMap((one) => looseTexts(one, within));
  return looseTexts(rendered?.children ?? [], rendered?.type);
}

// Checks what a test has rendered when it ends, before the library's own hook removes it.
jest.doMock('@testing-library/react-native', () => {
  let library: typeof import('@testing-library/react-native') | undefined;
  afterEach(() => {
    const { screen } = library ?? {};
    if (screen && !screen.isDetached) expect(looseTexts(screen.toJSON())).toEqual([]);
  });
  library = jest.requireActual('@testing-library/react-native');
  // On a new machine, the first render also waits until modules are compiled.
  library?.configure({ asyncUtilTimeout: 10_000 });
  return library;
});
