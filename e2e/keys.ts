import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

const ROWS = rows();

/** The keys of all screens. */
export const KEYS = ROWS.map(({ key }) => key);

/**
 * The keys of the screens by account. Only staff, merchants and employers can open their portals.
 */
export const KEYS_OF = Object.fromEntries(
  ['member', 'staff', 'merchant', 'employer'].map((account) => [
    account,
    ROWS.filter((row) => row.account === account).map(({ key }) => key),
  ]),
);

/** The most screens in one test. Several tests run at the same time. */
const MAX_SCREENS = 100;

/** The screens of each account in parts, for tests that open all of them. */
export const KEY_GROUPS = Object.entries(KEYS_OF).flatMap(([account, keys]) =>
  Array.from({ length: Math.ceil(keys.length / MAX_SCREENS) }, (_, index) => ({
    account,
    keys: keys.slice(index * MAX_SCREENS, (index + 1) * MAX_SCREENS),
  })),
);

/** Reads the table as text, as its code only runs on a phone or in a browser. */
function rows() {
  const folder = join(__dirname, '../app/screenTable');
  const row = /^ {2}'?([\w-]+)'?: /gm;
  return readdirSync(folder).flatMap((file) => {
    const area = basename(file, '.ts');
    const account = ['staff', 'merchant', 'employer'].includes(area) ? area : 'member';
    const [, table = ''] = readFileSync(join(folder, file), 'utf8').split(': Screens<');
    return [...table.matchAll(row)].map(([, key = '']) => ({ key, account }));
  });
}
