/*
 * Tests the search in the settings menu: it ignores case and outer spaces, looks at labels,
 * keywords and group names, and drops groups without a match.
 */
import { menuOf, searchMenu } from './menu';

const menu = menuOf('Wanjiku Kamau', 'wanjiku@example.com');

test.each<[typed: string, groups: string[], labels: string[]]>([
  [' SIGN IN ', ['Account'], ['wanjiku@example.com', 'Change Password', 'Linked Accounts']],
  ['privacy', ['Game', 'Info'], ['Privacy & Talent Pool', 'Privacy']],
  ['kamau', ['Profile'], ['Wanjiku Kamau']],
  ['nothing like it', [], []],
])('finds the rows for "%s"', (query, groups, labels) => {
  const matches = searchMenu(menu, query);
  expect(matches.map(({ title }) => title)).toEqual(groups);
  const foundLabels = matches.flatMap(({ items }) => items.map(({ label }) => label));
  // The labels start with an emoji, so only a part of each is compared.
  expect(foundLabels).toEqual(labels.map((label) => expect.stringContaining(label)));
});

test('finds a whole group by its name, and everything with a blank search', () => {
  // "game" is the name of a group, so all five of its rows are found. "Gaming" in another group
  // doesn't contain it.
  expect(searchMenu(menu, 'game').map(({ items }) => items.length)).toEqual([5]);
  expect(searchMenu(menu, '  ')).toEqual(menu);
});
