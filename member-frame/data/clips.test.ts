/*
 * Checks which reward a clip topic promises, and that `setLiked` reaches the wanted state although
 * the server call only toggles. The like tests replace `api.call` with a fake server that shares
 * `liked` with them, so each case sets `liked` before it calls `setLiked`.
 */
import { api } from '@/api/backend';
import { setLiked } from './clips';
import { getReward, toClipTopic } from './clipTopics';

// An empty label falls back to the amount, and an amount of 0 counts as missing.
test.each([
  [{ reward_label: 'KSh 200', reward_amount: 120 }, 'KSh 200'],
  [{ reward_label: '', reward_amount: 120 }, '120 Gold'],
  [{ reward_amount: 0 }, '50 Gold'],
  [{}, '50 Gold'],
])('a topic with %j promises %s', (topic, reward) =>
  expect(getReward(toClipTopic(topic))).toBe(reward),
);

describe('a like', () => {
  const clip = { id: 7, likes: 4 };
  /** What the server has stored. Every call changes it. */
  let liked: boolean;
  const call = jest.spyOn(api, 'call');
  beforeEach(() => {
    call.mockReset().mockImplementation(async () => {
      liked = !liked;
      return { success: true, liked, likes: liked ? 5 : 4 };
    });
  });

  // With true and true, the first call flips the like to false, so only a second call can end at 5
  // likes.
  test.each([
    [false, true, { liked: true, likes: 5 }],
    [true, false, { liked: false, likes: 4 }],
    // The page was out of date, or the reply to the first try was lost.
    [true, true, { liked: true, likes: 5 }],
    [false, false, { liked: false, likes: 4 }],
  ])('is %s on the server before the press, and %s after it', async (before, isLiked, after) => {
    liked = before;
    expect(await setLiked(clip, isLiked)).toEqual(after);
  });

  test('keeps the old count if the reply has none, and fails if the reply doesn’t confirm it', async () => {
    call.mockResolvedValue({ success: true, liked: true });
    expect(await setLiked(clip, true)).toEqual({ liked: true, likes: 4 });
    // `liked` alone isn't enough: without `success` the call must reject.
    call.mockResolvedValue({ liked: true });
    await expect(setLiked(clip, true)).rejects.toThrow('Could not like');
  });
});
