import type { ExpoConfig } from 'expo/config';
import { version } from './package.json';

const env = (name: string, otherwise: string) => process.env[name] || otherwise;

const publicWebOrigin = env('PUBLIC_WEB_ORIGIN', 'https://brivano.example');

/**
 * Settings of a build. The local server is reached at localhost from a phone too, through the
 * forwarded port that `npm run android` sets up.
 */
const config: ExpoConfig = {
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
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png' },
  experiments: { reactCompiler: true },
  extra: {
    backendOrigin: env('BACKEND_ORIGIN', 'http://localhost:8080'),
    publicWebOrigin,
    distribution: env('DISTRIBUTION', 'direct'),
    pushProjectId: env('PUSH_PROJECT_ID', ''),
  },
};

export default config;
