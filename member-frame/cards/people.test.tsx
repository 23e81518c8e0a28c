/*
 * Checks the parts that present members: topic emojis, avatars, ages, links in text, social
 * profiles and favourites. Links are pressed by their accessible name, and a spy on
 * `Linking.openURL` records the address instead of opening it. Alerts are collected, so a test can
 * read the question and press its button.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { account } from '@/api/account';
import { nameAndAge, toPerson } from '@/member-frame/data/people';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { collectAlerts } from '@/services/testing/alerts';
import { PersonAvatar } from './PersonAvatar';
import { PersonCard } from './PersonCard';
import { SocialLinks } from './SocialLinks';
import { topicIcon } from './topicIcon';

const alerts = collectAlerts();

// Capitals don't matter, as 'HIKE' shows. A name without a known topic word gives undefined and
// not some default emoji.
test.each([
  ['Coffee after the HIKE', '⛰️'],
  ['AI meetup', '💻'],
  ['Nyama & friends', '🍔'],
  ['Café', undefined],
  ['Preparty', undefined],
  ['!?', undefined],
  [undefined, undefined],
])('the topic %s shows %s', (name, emoji) => {
  expect(topicIcon(name)).toBe(emoji);
});

// Spaces are trimmed before the first character is taken, so ' jane' gives 'J' and a blank name
// gives '?'. The flower takes two UTF-16 units, so `name[0]` would show only half of it. The same
// name shows an emoji as a topic but its initial as a person.
test.each([
  [{ name: ' jane' }, 'J'],
  [{ name: '  ' }, '?'],
  [{ name: undefined }, '?'],
  [{ name: '🌸 Rose' }, '🌸'],
  [{ name: 'Karura hike', isTopic: true }, '⛰️'],
  [{ name: 'Karura hike' }, 'K'],
])('without a picture, %j shows %s', (props, text) => {
  render(<PersonAvatar size={40} {...props} />);
  expect(screen.getByText(text, { hidden: true })).toBeTruthy();
});

test('a hidden age isn’t shown', () => {
  expect([27, 0].map((age) => nameAndAge({ name: 'Jane', age }))).toEqual(['Jane, 27', 'Jane']);
});

test.each([
  ['See www.brivano.test.', 'www.brivano.test', 'https://www.brivano.test'],
  ['(HTTP://a.test/x).', 'HTTP://a.test/x', 'HTTP://a.test/x'],
  ['https://a.test/?q=1&b=(2) now', 'https://a.test/?q=1&b=(2', 'https://a.test/?q=1&b=(2'],
])('%s opens %s', (text, link, address) => {
  // The call fails as on a phone that can't open the address, and the text must still be there
  // afterwards.
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no browser'));
  const { toJSON } = render(<LinkedText text={text} />);
  fireEvent.press(screen.getByRole('link', { name: `Open ${link}` }));
  expect(openURL).toHaveBeenCalledWith(address);
  expect(JSON.stringify(toJSON())).toContain(link);
  expect(screen.getByText(text)).toBeTruthy();
});

test('finds the links in a long text of nothing but punctuation and links', () => {
  const text = `${'https://a.test/'.repeat(3_000)}${'.)'.repeat(30_000)}x ${'www.'.repeat(9)}`;
  render(<LinkedText text={text} />);
  expect(screen.getAllByRole('link')).toHaveLength(2);
});

test.each([
  ['@atieno', 'https://tiktok.test/@atieno', false],
  ['atieno', 'https://tiktok.test/@atieno', false],
  ['www.tiktok.test/@atieno', 'https://www.tiktok.test/@atieno', false],
  ['https://vm.tiktok.test/x', 'https://vm.tiktok.test/x', false],
  ['https://tiktok.test.evil.example/login', 'https://tiktok.test.evil.example/login', true],
])('the TikTok profile %s opens %s (asks first: %s)', (entry, address, asksFirst) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockReset().mockResolvedValue(true);
  render(<SocialLinks socials={{ social_tiktok: entry }} />);
  fireEvent.press(screen.getByRole('link', { name: 'TikTok profile' }));
  if (asksFirst) {
    expect(openURL).not.toHaveBeenCalled();
    expect(alerts.at(-1)?.title).toBe('Open tiktok.test.evil.example?');
    // The last button of the alert is the one that goes on to open the address.
    alerts.at(-1)?.buttons.at(-1)?.onPress?.();
  }
  // Compares the whole list of calls, so opening the address twice would fail too. This needs the
  // `mockReset` above, which clears calls from earlier rows.
  expect(openURL.mock.calls).toEqual([[address]]);
});

test('opens a profile on X at its old domain without a question', () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockReset().mockResolvedValue(true);
  render(<SocialLinks socials={{ social_x: 'https://twitter.com/atieno' }} />);
  fireEvent.press(screen.getByRole('link', { name: 'X (Twitter) profile' }));
  expect(openURL).toHaveBeenCalledWith('https://twitter.com/atieno');
});

test('only web addresses become links', () => {
  render(<LinkedText text="javascript:alert(1) tel:0712 intent://scan data:text/html,x www." />);
  expect(screen.queryByRole('link')).toBeNull();
});

test('a favourite is kept until another member signs in', () => {
  account.setMember(7);
  render(<PersonCard person={toPerson({ id: 5, name: 'Jane' })} onPress={() => {}} />);
  fireEvent.press(screen.getByRole('button', { name: 'Favourite Jane' }));
  expect(screen.getByRole('button', { name: 'Unfavourite Jane', selected: true })).toBeTruthy();
  // The test doesn't render the card again, so the card has to follow the change of account by
  // itself. `act` lets that update finish before the check.
  act(() => account.setMember(8));
  expect(screen.getByRole('button', { name: 'Favourite Jane' })).toBeTruthy();
});
