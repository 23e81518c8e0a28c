import { exportWeb } from '../scripts/export-web.mjs';

/** Exports the app for the browser, if the last export is out of date. */
export default async function setup() {
  process.env.EXPORTED_APP = await exportWeb();
}
