import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { latestExport } from './latest-export.mjs';

/** Returns the folder of the app for browsers. */
export const exportWeb = () => latestExport('web', ['--platform', 'web'], keepSharedForLater);

/**
 * Expo puts all code that two screens share into one script, which the first page doesn't need.
 * This gives it a type that browsers ignore, and `platform/sharedCode.web.ts` loads it later. So
 * code that the app needs at its start must not be shared by two screens that it loads with
 * `import()`.
 */
function keepSharedForLater(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const newHtml = html.replace(/(<script src="[^"]*\/__common-[^"]*") defer/, '$1 type="later"');
  writeFileSync(page, newHtml);
}
