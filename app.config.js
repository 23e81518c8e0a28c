// Plain JavaScript: Expo reads this file before anything could compile it.
const { version } = require('./package.json');

/** @type {(name: string, otherwise: string) => string} */
const env = (name, otherwise) => process.env[name] || otherwise;

const backendOrigin = env('BACKEND_ORIGIN', 'http://localhost:8080');

/** Where the browser comes back to after signing in with another service. */
const returnAddresses = ['/', '/response'].map((path) => {
  const { protocol, hostname, port } = new URL(backendOrigin);
  return { scheme: protocol.slice(0, -1), host: hostname, ...(port && { port }), path };
});

/**
 * Settings of a build. The local server is reached at localhost from a phone too, through the
 * forwarded port that `npm run android` sets up.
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
  icon: './assets/icon.png',
  platforms: ['android', 'web'],
  android: {
    package: 'ke.brivano.app',
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: '#016946' },
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: returnAddresses,
      },
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png' },
  experiments: { reactCompiler: true },
  extra: {
    backendOrigin,
    publicWebOrigin: env('PUBLIC_WEB_ORIGIN', 'https://brivano.example'),
    distribution: env('DISTRIBUTION', 'direct'),
    pushProjectId: env('PUSH_PROJECT_ID', ''),
    // Without a client of its own a build asks the local server, which stands in for Google.
    googleClientId: env('GOOGLE_CLIENT_ID', 'local'),
    googleAuthOrigin: process.env.GOOGLE_CLIENT_ID ? 'https://accounts.google.com' : '',
  },
};

module.exports = config;
