import type { Clip } from '@/member-frame/data/clips';
import { minutesAndSeconds } from '@/utils/dates';

/** What the member has chosen for a clip. Times are in whole seconds. */
export interface Edit {
  start: number;
  end: number;
  text: string;
  effect: string;
  music: string;
  captionOn: boolean;
  coverFrame: number;
}

export const NO_EFFECT = 'Original';

/** The frames to choose from, from the first to the last of the video. */
export const FRAMES = [0, 1, 2, 3, 4, 5, 6, 7] as const;

export const firstEdit = (clip: Clip, length: number): Edit => ({
  start: 0,
  end: length,
  text: clip.overlay_text || clip.caption,
  effect: clip.selected_effect || NO_EFFECT,
  music: clip.selected_music,
  captionOn: clip.caption_on,
  coverFrame: clip.cover_frame,
});

/** Returns the time of a frame in seconds, not rounded. */
export const frameTime = (frame: number, length: number): number => (frame / 7) * length;

export const isCut = ({ start, end }: Edit, length: number): boolean => start > 0 || end < length;

/** "00:21" */
export const clock = (seconds: number): string => minutesAndSeconds(seconds).padStart(5, '0');
