import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

const ROWS = rows();

/** Every screen that can be opened. */
export const KEYS = ROWS.map(({ key }) => key);

/** By the account that finds most on them: the portals are for some alone. */
export const KEYS_OF = Object.fromEntries(
  ['member', 'staff', 'merchant', 'employer'].map((account) => [
    account,
    ROWS.filter((row) => row.account === account).map(({ key }) => key),
  ]),
);

/** Read as text: the table itself needs a phone or a browser around it. */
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
