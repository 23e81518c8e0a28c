// Prints the folder of the app for Android. The app is text there, as Hermes bytecode only runs on
// phones.
import { latestExport } from './latest-export.mjs';

const options = ['--platform', 'android', '--no-bytecode', '--no-minify', '--source-maps'];
console.log(await latestExport('phone', options));
