/*
 * Reads a video from the server's fields, and prepares its skill level for display.
 */
import { anyId, flag, numberFrom, recordOf, textFrom } from '@/api/fields';

/** A short video that pays coins. */
export const toVideo = recordOf({
  id: anyId('id'),
  name: textFrom('name'),
  category: textFrom('category_name'),
  description: textFrom('description'),
  coins: numberFrom('coins_reward'),
  bonus: numberFrom('first_watch_bonus'),
  reward: numberFrom('total_reward'),
  isFirstWatch: flag('is_first_watch'),
  seconds: numberFrom('video_duration'),
  level: textFrom('skill_level'),
});

export type Video = ReturnType<typeof toVideo>;

/**
 * Raises the first letter of each word and leaves the rest alone: "very easy" becomes "Very Easy".
 */
export const capitalize = (level: string): string =>
  level.replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());
