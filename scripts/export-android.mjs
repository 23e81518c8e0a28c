import { latestExport } from './latest-export.mjs';

/** Returns the folder of the app for Android as text, as Hermes bytecode only runs on phones. */
export const exportAndroid = () =>
  latestExport('phone', ['--platform', 'android', '--no-bytecode', '--no-minify', '--source-maps']);
