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
 * React Native drops a link that arrives before the app's code runs, for example after Android has
 * ended the app. This stores the link as the one that opened the app, which the app then asks for.
 */
const KEEP_LINK = `  override fun onNewIntent(intent: android.content.Intent) {
    super.onNewIntent(intent)
    setIntent(intent)
  }`;

/**
 * Expo reports too late that Android has closed the window, if Android opens it again at once:
 * after a change of the phone's language or text size. Until the app ended, it then couldn't open
 * the camera, the gallery or any other picker.
 */
const REPORT_CLOSING = `  override fun onDestroy() {
    (application as com.facebook.react.ReactApplication).reactHost?.onHostDestroy(this)
    super.onDestroy()
  }`;

/**
 * Inserts lines between two markers, so that the next build replaces them.
 *
 * @type {(src: string, tag: string, newSrc: string, anchor: RegExp, offset: 0 | 1) => string}
 */
const insertLines = (src, tag, newSrc, anchor, offset) =>
  CodeGenerator.mergeContents({ src, tag, newSrc, anchor, offset, comment: '//' }).contents;

/**
 * This has to run before the window opens. Otherwise, the navigation bar is dark on phones in dark
 * mode.
 */
const STAY_LIGHT = `    androidx.appcompat.app.AppCompatDelegate.setDefaultNightMode(
      androidx.appcompat.app.AppCompatDelegate.MODE_NIGHT_NO
    )`;

/**
 * By default, Android changes the app's stored data while it opens it, which can fail on a full
 * phone. The package then deletes everything, even pending payments. With these settings, Android
 * only reads while it opens the data, and keeps room for later changes.
 */
const STORE_SAFELY = `    if (android.os.Build.VERSION.SDK_INT >= android.os.Build.VERSION_CODES.P) {
      com.reactnativecommunity.asyncstorage.ReactDatabaseSupplier.getInstance(this).setOpenParams(
        android.database.sqlite.SQLiteDatabase.OpenParams.Builder()
          .addOpenFlags(android.database.sqlite.SQLiteDatabase.NO_LOCALIZED_COLLATORS)
          .setJournalMode("PERSIST")
          .build()
      )
    }`;

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withStart = (config) =>
  withMainApplication(config, (main) => {
    const { modResults: file } = main;
    const install = '    SingleSend.install(cacheDir)';
    file.contents = insertLines(file.contents, 'single-send', install, /super\.onCreate\(\)/, 1);
    file.contents = insertLines(file.contents, 'stay-light', STAY_LIGHT, /super\.onCreate\(\)/, 1);
    file.contents = insertLines(file.contents, 'store', STORE_SAFELY, /super\.onCreate\(\)/, 1);
    return main;
  });

/** @type {import('expo/config-plugins').ConfigPlugin} */
const withWindow = (config) =>
  withMainActivity(config, (main) => {
    const { modResults: file } = main;
    const drop = '    StaleLink.drop(this, savedInstanceState)';
    file.contents = insertLines(file.contents, 'stale-link', drop, /super\.onCreate\(null\)/, 0);
    file.contents = insertLines(file.contents, 'new-link', KEEP_LINK, /^class MainActivity/, 1);
    file.contents = insertLines(file.contents, 'closing', REPORT_CLOSING, /^class MainActivity/, 1);
    return main;
  });

/**
 * Copies the classes of this folder into the Android project, and adds the calls to them.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const withNative = (config) =>
  withDangerousMod(withWindow(withStart(config)), [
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
