import { found, menuOf } from './menu';

const menu = menuOf('Wanjiku Kamau', 'wanjiku@example.com');

test.each<[typed: string, groups: string[], labels: string[]]>([
  [' SIGN IN ', ['Account'], ['wanjiku@example.com', 'Change Password', 'Linked Accounts']],
  ['privacy', ['Game', 'Info'], ['Privacy & Talent Pool', 'Privacy']],
  ['kamau', ['Profile'], ['Wanjiku Kamau']],
  ['nothing like it', [], []],
])('finds the rows for "%s"', (typed, groups, labels) => {
  const left = found(menu, typed);
  expect(left.map(({ title }) => title)).toEqual(groups);
  const shown = left.flatMap(({ items }) => items.map(({ label }) => label));
  expect(shown).toEqual(labels.map((label) => expect.stringContaining(label)));
});

test('finds a whole group by its name, and everything with a blank search', () => {
  expect(found(menu, 'game').map(({ items }) => items.length)).toEqual([5]);
  expect(found(menu, '  ')).toEqual(menu);
});
