import { exportWeb } from '../scripts/export-web.mjs';

/** The journeys run against the app as it is exported now. */
export default async function setup() {
  process.env.EXPORTED_APP = await exportWeb();
}
