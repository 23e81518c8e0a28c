const { copyFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  CodeGenerator,
  withDangerousMod,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

const CLASSES = ['SingleSend', 'StaleLink'];

/**
 * React Native drops a link that comes before the app's code runs, as it does after Android had ended
 * the app. The app then asks for the link that opened it, and this is that one.
 */
const KEEP_LINK = `  override fun onNewIntent(intent: android.content.Intent) {
    super.onNewIntent(intent)
    setIntent(intent)
  }`;

/**
 * Marked, so that the lines of an earlier build are replaced.
 *
 * @type {(src: string, tag: string, newSrc: string, anchor: RegExp, offset: 0 | 1) => string}
 */
const insert = (src, tag, newSrc, anchor, offset) =>
  CodeGenerator.mergeContents({ src, tag, newSrc, anchor, offset, comment: '//' }).contents;

/** Set any later, it comes after the window, whose bar of buttons is dark by then on dark phones. */
const STAY_LIGHT = `    androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(
      androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO
    )`;

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withStart = (given) =>
  withMainApplication(given, (main) => {
    const { modResults: file } = main;
    const install = '    SingleSend.install(cacheDir)';
    file.contents = insert(file.contents, 'single-send', install, /super\.onCreate\(\)/, 1);
    file.contents = insert(file.contents, 'stay-light', STAY_LIGHT, /super\.onCreate\(\)/, 1);
    return main;
  });

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withWindow = (given) =>
  withMainActivity(given, (main) => {
    const { modResults: file } = main;
    const drop = '    StaleLink.drop(this, savedInstanceState)';
    file.contents = insert(file.contents, 'stale-link', drop, /super\.onCreate\(null\)/, 0);
    file.contents = insert(file.contents, 'new-link', KEEP_LINK, /^class MainActivity/, 1);
    return main;
  });

/**
 * Puts the classes of this folder beside the app's own two, and calls them there.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const withNative = (given) =>
  withDangerousMod(withWindow(withStart(given)), [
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
