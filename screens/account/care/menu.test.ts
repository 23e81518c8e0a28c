import { found, menuOf } from './menu';

const menu = menuOf('Wanjiku Kamau', 'wanjiku@example.com');

test.each<[typed: string, groups: string[], labels: string[]]>([
  [' SIGN IN ', ['Account'], ['wanjiku@example.com', 'Change Password', 'Linked Accounts']],
  ['privacy', ['Game', 'Info'], ['Privacy & Talent Pool', 'Privacy']],
  ['kamau', ['Profile'], ['Wanjiku Kamau']],
  ['nothing like it', [], []],
])('the search "%s" finds its rows', (typed, groups, labels) => {
  const left = found(menu, typed);
  expect(left.map(({ title }) => title)).toEqual(groups);
  const shown = left.flatMap(({ items }) => items.map(({ label }) => label));
  expect(shown).toEqual(labels.map((label) => expect.stringContaining(label)));
});

test('the name of a group finds all of it, and blanks find everything', () => {
  expect(found(menu, 'game').map(({ items }) => items.length)).toEqual([5]);
  expect(found(menu, '  ')).toEqual(menu);
});
