import { anyId, count, flag, recordOf, words } from '../../../api/fields';

/** A short video that pays coins. */
export const toVideo = recordOf({
  id: anyId('id'),
  name: words('name'),
  category: words('category_name'),
  about: words('description'),
  coins: count('coins_reward'),
  bonus: count('first_watch_bonus'),
  reward: count('total_reward'),
  isFirst: flag('is_first_watch'),
  seconds: count('video_duration'),
  level: words('skill_level'),
});

export type Video = ReturnType<typeof toVideo>;

export const inCapitals = (level: string): string =>
  level.replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());
