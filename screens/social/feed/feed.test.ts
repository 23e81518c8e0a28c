/*
 * Checks `setLike` against a stub that can only flip its state.
 */
import { api } from '@/api/backend';
import { setLike } from './feed';

test('keeps a like that was already given in another tab', async () => {
  // Starts as liked, so the first flip takes the like away, and a second must restore it with 5
  // likes.
  let isLiked = true;
  jest.spyOn(api, 'toggleLike').mockImplementation(async () => {
    isLiked = !isLiked;
    return { success: true, is_liked: isLiked, like_count: isLiked ? 5 : 4 };
  });
  expect(await setLike(9451, true)).toEqual({ isLiked: true, likes: 5 });
  expect(await setLike(9451, false)).toEqual({ isLiked: false, likes: 4 });
});
