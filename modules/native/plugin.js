const { copyFileSync } = require('node:fs');
const { join } = require('node:path');
const { withDangerousMod, withMainActivity, withMainApplication } = require('expo/config-plugins');

const CLASSES = ['SingleSend', 'KeyboardGrowth', 'StaleLink'];

/** @type {(contents: string, place: string, before: string[], after: string[]) => string} */
function around(contents, place, before, after) {
  if (!contents.includes(place)) throw new Error(`The template has no "${place}" any more.`);
  return contents.replace(place, [...before, place, ...after].join('\n    '));
}

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withCalls = (given) =>
  withMainApplication(given, (main) => {
    const { modResults: file } = main;
    const install = ['SingleSend.install(cacheDir)'];
    file.contents = around(file.contents, 'super.onCreate()', [], install);
    return main;
  });

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withWindow = (given) =>
  withMainActivity(given, (main) => {
    const { modResults: file } = main;
    const drop = ['StaleLink.drop(this, savedInstanceState)'];
    const watch = ['KeyboardGrowth.watch(this)'];
    file.contents = around(file.contents, 'super.onCreate(null)', drop, watch);
    return main;
  });

/**
 * Puts the classes of this folder beside the app's own two, and calls them there.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const withNative = (given) =>
  withDangerousMod(withWindow(withCalls(given)), [
    'android',
    (android) => {
      const folder = join(
        android.modRequest.platformProjectRoot,
        'app/src/main/java',
        ...(android.android?.package ?? '').split('.'),
      );
      for (const name of CLASSES) {
        copyFileSync(join(__dirname, `${name}.java`), join(folder, `${name}.java`));
      }
      return android;
    },
  ]);

module.exports = withNative;
