// Plain JavaScript, as Expo reads this file before anything is compiled.
const {
  withAndroidManifest,
  withAppBuildGradle,
  withGradleProperties,
} = require('expo/config-plugins');
const withNative = require('./modules/native/plugin');
const { version } = require('./package.json');

/** @type {(name: string, otherwise: string) => string} */
const env = (name, otherwise) => process.env[name] || otherwise;

/**
 * Turns 1.20.91 into 1020091. Stores and phones only accept an update with a higher number.
 *
 * @type {(version: string) => number}
 */
const versionCode = (text) =>
  text.split('.').reduce((code, part) => code * 1_000 + Number(part), 0);

const DARK_GREEN = '#016946';

const backendOrigin = env('BACKEND_ORIGIN', 'http://localhost:8080');
const publicWebOrigin = env('PUBLIC_WEB_ORIGIN', '');
const bazeloOrigin = env('BAZELO_ORIGIN', 'https://bazelo.example');

const distribution = env('DISTRIBUTION', 'direct');
const googleMapsKey = env('GOOGLE_MAPS_KEY', '');

/** The paths to which the browser returns after a sign-in with another service. */
const RETURN_PATHS = [{ path: '/' }, { path: '/response' }];

/** The links that open a screen of the app. All others open in the browser. */
const LINK_PATHS = [
  '/community/event/',
  '/spill/',
  '/dare/',
  '/squad/join/',
  '/friend-quiz/',
  '/r/',
  '/poll/',
  '/gift/',
  '/quiz-detail/',
  '/merchant/',
]
  .map((pathPrefix) => /** @type {object} */ ({ pathPrefix }))
  .concat(['/gift', '/gifts', '/play'].map((path) => ({ path })))
  .concat(['employer-register', 'employer/register'].map((at) => ({ pathPattern: `.*${at}.*` })));

/** @type {(origin: string, paths: object[]) => object} */
const links = (origin, paths) => {
  const { protocol, hostname, port } = new URL(origin);
  const place = { scheme: protocol.slice(0, -1), host: hostname, ...(port && { port }) };
  return {
    action: 'VIEW',
    autoVerify: true,
    category: ['BROWSABLE', 'DEFAULT'],
    data: paths.map((path) => ({ ...place, ...path })),
  };
};

/**
 * Allows http for the local server only. Turns off right-to-left layout: all texts are English, and
 * on phones in Arabic, Android would mirror only half of each page.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const withApplication = (given) =>
  withAndroidManifest(given, (android) => {
    const [application] = android.modResults.manifest.application ?? [];
    const isLocal = backendOrigin.startsWith('http:');
    if (application) {
      application.$['android:usesCleartextTraffic'] = isLocal ? 'true' : 'false';
      application.$['android:supportsRtl'] = 'false';
    }
    return android;
  });

const SAVING = 'android.permission.WRITE_EXTERNAL_STORAGE';

/**
 * Asks for permission to save to the gallery, which only Android 10 and older need.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const askToSaveOnOldPhones = (given) =>
  withAndroidManifest(given, (android) => {
    const { manifest } = android.modResults;
    const others = (manifest['uses-permission'] ?? []).filter(
      ({ $ }) => $['android:name'] !== SAVING,
    );
    const ours = { 'android:maxSdkVersion': '29', 'tools:replace': 'android:maxSdkVersion' };
    manifest['uses-permission'] = [...others, { $: { 'android:name': SAVING, ...ours } }];
    return android;
  });

const SIGNING = "apply from: '../../modules/native/signing.gradle'";

/**
 * Signs releases with our key. Added at the end of the file, where it overrides the template.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const signReleases = (given) =>
  withAppBuildGradle(given, (android) => {
    const { modResults: file } = android;
    if (!file.contents.includes(SIGNING)) file.contents += `\n${SIGNING}\n`;
    return android;
  });

/**
 * Makes the package smaller. Leaves out the code for emulators, which debug builds add again, and
 * compresses the package that members download from us. Stores compress it themselves.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const packSmall = (given) =>
  withGradleProperties(given, (android) => {
    const ours = {
      reactNativeArchitectures: 'armeabi-v7a,arm64-v8a',
      'expo.useLegacyPackaging': String(distribution === 'direct'),
    };
    const others = android.modResults.filter((line) => !('key' in line && line.key in ours));
    const lines = Object.entries(ours).map(
      ([key, value]) => /** @type {const} */ ({ type: 'property', key, value }),
    );
    android.modResults = [...others, ...lines];
    return android;
  });

/**
 * The settings of a build. A phone also reaches the local server at localhost, as
 * `npm run android` forwards the port.
 *
 * @type {import('expo/config').ExpoConfig}
 */
const config = {
  name: 'Brivano',
  slug: 'brivano',
  version,
  scheme: 'brivano',
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  primaryColor: '#028A49',
  icon: './assets/icon.png',
  platforms: ['android', 'web'],
  android: {
    versionCode: versionCode(version),
    package: 'ke.brivano.app',
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: DARK_GREEN },
    googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
    ...(googleMapsKey && { config: { googleMaps: { apiKey: googleMapsKey } } }),
    // Some packages ask for these permissions, but the app doesn't need them.
    blockedPermissions: [
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.RECEIVE_BOOT_COMPLETED',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
    intentFilters: [
      links(backendOrigin, [...RETURN_PATHS, ...LINK_PATHS]),
      ...(publicWebOrigin ? [links(publicWebOrigin, LINK_PATHS)] : []),
    ],
  },
  plugins: [
    withApplication,
    askToSaveOnOldPhones,
    signReleases,
    packSmall,
    withNative,
    // Members choose photos in Android's own picker, so the app needs no access to the others.
    ['expo-media-library', { granularPermissions: [] }],
    ['expo-audio', { enableBackgroundPlayback: false }],
    // Keeps the session out of the phone's backups.
    'expo-secure-store',
    'expo-camera',
    [
      'expo-splash-screen',
      { image: './assets/adaptive-icon.png', imageWidth: 240, backgroundColor: DARK_GREEN },
    ],
    [
      'expo-notifications',
      { icon: './assets/notification-icon.png', color: DARK_GREEN, defaultChannel: 'default' },
    ],
  ],
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png' },
  experiments: { reactCompiler: true },
  extra: {
    backendOrigin,
    publicWebOrigin,
    supportEmail: env('SUPPORT_EMAIL', 'support@brivano.example'),
    bazeloOrigin,
    tiktokHandle: env('TIKTOK_HANDLE', '@brivano'),
    distribution,
    syntheticEmailDomain: env('SYNTHETIC_EMAIL_DOMAIN', 'phone.brivano.example'),
    hasMap: googleMapsKey !== '',
    mapTiles: env('MAP_TILES', ''),
    mapCredit: env('MAP_CREDIT', ''),
    pushProjectId: env('PUSH_PROJECT_ID', ''),
    // Without a client id, the app uses the local server's sign-in page instead of Google's.
    googleClientId: env('GOOGLE_CLIENT_ID', 'local'),
    googleAuthOrigin: process.env.GOOGLE_CLIENT_ID ? 'https://accounts.google.com' : '',
  },
};

module.exports = config;
