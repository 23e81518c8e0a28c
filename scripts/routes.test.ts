/*
 * Compares the screen table with the visits of the end-to-end tests, and reads the table's source
 * files as text to check their names against the folders that they import from.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { SCREENS } from '@/app/screenTable';
import type { ScreenRow } from '@/app/screenTable/row';
import { KEYS } from '@/e2e/keys';
import { VISITS } from '@/e2e/visits';

const rows = Object.entries(SCREENS as Record<string, Partial<ScreenRow>>);

test('the end-to-end tests visit every screen in the table', () => {
  expect([...KEYS].sort()).toEqual(Object.keys(SCREENS).sort());
});

// Rows without `needs` yield an empty list here, so `flatMap` leaves them out.
test.each(rows.flatMap(([key, { needs }]) => (needs ? [[key, needs.param]] : [])))(
  '%s is visited with the param that it needs',
  (key = '', param = '') => expect(VISITS[key]).toHaveProperty(param),
);

test('each file of the table has the name of the folder whose screens it opens', () => {
  const table = join(__dirname, '../app/screenTable');
  const opened = readdirSync(table).flatMap((file) => {
    const text = readFileSync(join(table, file), 'utf8');
    const folders = [...text.matchAll(/'@\/(?:screens|utils\/routes)\/(\w+)/g)];
    return folders.map(([, folder]) => ({ file: basename(file, '.ts'), folder }));
  });
  // Shows that the pattern still finds imports. Without any match, the next check would pass on an
  // empty list.
  expect(opened).toContainEqual({ file: 'quiz', folder: 'quiz' });
  expect(opened.filter(({ file, folder }) => file !== folder)).toEqual([]);
});
