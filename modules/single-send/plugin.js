/**
 * Changes the generated Android project in two steps that need each other: `MainApplication` gets
 * a line that calls `SingleSend`, and the Java file is copied so that this line compiles.
 */
const { copyFileSync } = require('node:fs');
const { join } = require('node:path');
const { withDangerousMod, withMainApplication } = require('expo/config-plugins');

const STARTED = 'super.onCreate()';

/**
 * Puts `SingleSend` beside the app's own classes and sets it up before the first call.
 *
 * @type {import('expo/config-plugins').ConfigPlugin}
 */
const withSingleSend = (given) => {
  const { package: name = '' } = given.android ?? {};
  const installed = withMainApplication(given, (main) => {
    const { contents } = main.modResults;
    // Without this check, `replace` would leave the file as it is, and the build would go on
    // without the call.
    if (!contents.includes(STARTED))
      throw new Error('MainApplication has no place for SingleSend.');
    main.modResults.contents = contents.replace(
      STARTED,
      `${STARTED}\n    SingleSend.install(cacheDir)`,
    );
    return main;
  });
  return withDangerousMod(installed, [
    'android',
    (android) => {
      // The package name gives the rest of the path: `com.example.app` becomes `com/example/app`.
      const folder = join(android.modRequest.platformProjectRoot, 'app/src/main/java');
      copyFileSync(
        join(__dirname, 'SingleSend.java'),
        join(folder, ...name.split('.'), 'SingleSend.java'),
      );
      return android;
    },
  ]);
};

module.exports = withSingleSend;
