/*
 * Checks the referral page and the calculations behind the host pages. The page test replaces the
 * API and the sharing function, while the others call plain functions with tables of input and
 * expected output.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as share from '@/member-frame/kit/share';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { impactFigures } from './AgentDashboard';
import { estimateEarnings, rungOf } from './ambassador/ladder';
import ReferEarnScreen from './ReferEarn';

const stats = jest.spyOn(api, 'getAffiliateStats');
const offerToShare = jest.spyOn(share, 'offerToShare').mockResolvedValue();

// With an empty link, the message falls back to the public web address and the section with the
// link is hidden.
it.each(['https://b.example/?ref=AB12', ''])('shares the referral link “%s”', async (link) => {
  const reply = { success: true, referral_url: link };
  // Commissions aren't friends, so the page still asks the member to share.
  stats.mockResolvedValue({ ...reply, stats: { total_commissions: 3 } } as never);
  render(<ReferEarnScreen onBack={jest.fn()} />);
  // Lets the mocked reply arrive and render before the button is pressed.
  await act(async () => {});
  await act(async () => fireEvent.press(screen.getByText('Share Now')));
  const message = `Join Brivano and earn rewards from quizzes!\n${link || PUBLIC_WEB_ORIGIN}`;
  expect(offerToShare).toHaveBeenLastCalledWith({ message });
  expect(Boolean(screen.queryByText('Your Referral Link'))).toBe(link !== '');
});

// "rookie" isn't a known level, so it falls back to the first one. 800 of 2000 XP is 40%, 700 of
// 500 is capped at 100%, and the last level has no next one.
it.each([
  ['rookie', 0, 'Newcomer', 'Rising', 0],
  ['veteran', 800, 'Veteran', 'Legend', 40],
  ['rising', 700, 'Rising', 'Veteran', 100],
  ['legend', 2400, 'Legend', undefined, 100],
])('a %s with %i XP is on the level %s', (level, xp, rung, next, percent) => {
  const result = rungOf(level, xp);
  expect([result.rung.name, result.next?.name, result.percent]).toEqual([rung, next, percent]);
});

// 15 players give 4.5 pools, rounded to 5, and 5 × 25 = 125. "12abc" is read as 12, and an empty
// text as 0.
it.each([
  ['100', 25_000, 30, 750],
  ['15', 3_750, 5, 125],
  ['12abc', 3_000, 4, 100],
  ['', 0, 0, 0],
])('estimates the earnings for “%s” players: %i Gold', (playerText, gold, poolCount, rake) => {
  expect(estimateEarnings(playerText)).toEqual({ gold, poolCount, rake });
});

// One of 8 is 12.5%, shown as 13%. Without paying players, the signups are counted instead, and
// the share may exceed 100%.
it.each([
  [{ paidCount: 8, retainedCount: 1 }, [8, '13%', 0, 2]],
  [{ signupCount: 7 }, [7, '0%', 0, 0]],
  [{ paidCount: 5, retainedCount: 10, poolCount: 3 }, [5, '200%', 3, 1]],
])('calculates a host’s impact from %j', (funnel, figures) => {
  // Zeros for all fields, so a row has to name only those that matter to it.
  const host = {
    paidCount: 0,
    signupCount: 0,
    retainedCount: 0,
    poolCount: 0,
    name: '',
    status: '',
    rake: 0,
  };
  expect(impactFigures({ ...host, ...funnel }).map(([, , value]) => value)).toEqual(figures);
});
