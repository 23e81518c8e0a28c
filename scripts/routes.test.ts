import { readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { SCREENS } from '../app/screenTable';
import type { ScreenRow } from '../app/screenTable/row';
import { KEYS } from '../e2e/keys';
import { VISITS } from '../e2e/visits';

const rows = Object.entries(SCREENS as Record<string, Partial<ScreenRow>>);

test('journeys visit every screen of the route table', () => {
  expect([...KEYS].sort()).toEqual(Object.keys(SCREENS).sort());
});

test.each(rows.flatMap(([key, { tells }]) => (tells ? [[key, tells.of]] : [])))(
  '%s stays when it is opened with what it tells of',
  (key = '', param = '') => expect(VISITS[key]).toHaveProperty(param),
);

test('each area has a file of its own, which opens the screens of its folder', () => {
  const table = join(__dirname, '../app/screenTable');
  const opened = readdirSync(table).flatMap((file) => {
    const text = readFileSync(join(table, file), 'utf8');
    const folders = [...text.matchAll(/'\.\.\/\.\.\/(?:screens|utils\/routes)\/(\w+)/g)];
    return folders.map(([, folder]) => ({ file: basename(file, '.ts'), folder }));
  });
  expect(opened).toContainEqual({ file: 'quiz', folder: 'quiz' });
  expect(opened.filter(({ file, folder }) => file !== folder)).toEqual([]);
});
