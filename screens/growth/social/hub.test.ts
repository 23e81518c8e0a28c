/*
 * Checks how the readers in `hub` turn differently shaped server data into one form, and how a new
 * vote changes a poll's results. The API methods are mocked, so the real conversion code runs on
 * small samples.
 */
import { api } from '@/api/backend';
import { readChallenges, readDares, readHubPolls, resultsOf } from './hub';

// One poll for each accepted shape: a list of options, short field names and long ones. The list
// has no keys, so its options become 'a', 'b' and 'c'.
jest.spyOn(api, 'getPolls').mockResolvedValue([
  { id: 1, options: [{ votes: 41 }, { votes: 33 }, { votes: 26 }] },
  { poll_id: 2, a: 'Yes', b: 'No', va: 1, user_vote: 'a' },
  { id: 3, option_a: 'Yes', option_b: 'No', tag: 'Closed' },
] as never);

// The new vote makes 42 of 101, which is 41.6% and rounds to 42. The shares add up to 101, and
// that is accepted.
it('adds a vote that the server hasn’t counted yet, and rounds each option separately', async () => {
  const [open, voted, closed] = await readHubPolls();
  if (!open || !voted || !closed) throw new Error();
  expect(resultsOf(open, 'a')).toEqual({ chosenKey: 'a', total: 101, shares: [42, 33, 26] });
  expect(resultsOf(voted, undefined)).toEqual({ chosenKey: 'a', total: 1, shares: [100, 0] });
  expect(resultsOf(closed, undefined)).toMatchObject({ total: 0, shares: [0, 0] });
  expect([open, voted, closed].map(({ isClosed }) => isClosed)).toEqual([false, false, true]);
});

it.each([
  [{ state: 'Your turn', title: 'amina' }, 'act', 'AM'],
  [{ state: 'published', initials: 'z' }, 'wait', 'Z'],
  [{ state: 'declined' }, 'done', '??'],
  [{}, 'wait', '??'],
])('gives the challenge %j the type “%s”', async (data, kind, initials) => {
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue({ quizzes: [data] } as never);
  expect(await readChallenges()).toMatchObject([{ kind, initials }]);
});

it('finds the dares that the member hasn’t answered, by `state`, `status` or `kind`', async () => {
  // The first dare counts as unanswered through its `kind`, although its `state` says something
  // else.
  const dares = [{ state: 'New', kind: 'open' }, { status: 'pending' }, { state: 'Won' }];
  jest.spyOn(api, 'getMyDares').mockResolvedValue({ dares });
  expect((await readDares()).map(({ isUnanswered }) => isUnanswered)).toEqual([true, true, false]);
});
