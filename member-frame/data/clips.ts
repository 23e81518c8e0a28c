import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom, unlessFalse } from '@/api/fields';
import { firstPresent, number, text } from '@/utils/json';
import { requireSuccess, requireSuccessOr, throwIfRefused } from '@/utils/reply';
import { toggleTo } from '@/utils/toggleTo';
import { rowsIn } from './unwrap';

/**
 * A creator's clip. The fields keep the server's names, because pages also pass clips on in their
 * params: `toClip` reads both.
 */
export type Clip = ReturnType<typeof toClip>;

export const toClip = recordOf({
  /** 0 if the recording isn't saved yet. */
  id: numberFrom('id'),
  /** "draft", "submitted", "in_review" or "published". */
  state: textFrom('state'),
  name: textFrom('name'),
  topic_name: textFrom('topic_name'),
  topic: textFrom('topic'),
  caption: textFrom('caption'),
  overlay_text: textFrom('overlay_text'),
  selected_effect: textFrom('selected_effect'),
  selected_music: textFrom('selected_music'),
  caption_on: flag('caption_on'),
  /** One of eight frames, counted from 0. */
  cover_frame: numberFrom('cover_frame'),
  /** In seconds. */
  duration: numberFrom('duration'),
  /** Empty until the video is uploaded. */
  video_url: textFrom('video_url'),
  cover_url: textFrom('cover_url'),
  views: numberFrom('views'),
  likes: numberFrom('likes'),
  saves: numberFrom('saves'),
  liked: flag('liked'),
  /** How many members joined because of the clip. */
  taskers: numberFrom('taskers'),
  referral_code: textFrom(['referral_code', 'code']),
  /** 0 if the server doesn't say whose clip it is. */
  user_id: numberFrom(['user_id', 'creator_id']),
  creator_name: textFrom('creator_name'),
  initials: textFrom('initials'),
  tier: textFrom('tier'),
  tags: textFrom(['tags', 'hashtags']),
  emoji: textFrom('emoji'),
  post_url: textFrom('post_url'),
  verification_status: textFrom('verification_status'),
  /** This text and the next two are shown as they are. */
  created: textFrom('created'),
  time_ago: textFrom('time_ago'),
  earned_label: textFrom('earned_label'),
  create_date: textFrom('create_date'),
  /** Undefined if the server doesn't say. */
  is_mine: ({ is_mine }) => (typeof is_mine === 'boolean' ? is_mine : undefined),
  is_following: flag('is_following'),
  /** One of this week's best clips. */
  is_top: unlessFalse('is_top'),
  /** Shown as it is, instead of the date. */
  when: textFrom('when'),
  kind: textFrom('kind'),
  slot: textFrom('slot'),
  description: textFrom(['description', 'body']),
});

async function readClips(path: string, limit: number): Promise<Clip[]> {
  return rowsIn(await api.read(path, { limit }), 'clips').map(toClip);
}

export const readMyClips = (limit = 50) => readClips('/api/studio/my-clips', limit);

/** Returns clips that creators have published. */
export const readClipFeed = (limit = 20) => readClips('/api/studio/feed', limit);

/** What the creator can change in the editor. */
export interface ClipEdit {
  caption: string;
  overlay_text: string;
  selected_effect: string;
  selected_music: string;
  caption_on: boolean;
  cover_frame: number;
  /** A picture in base64, or "". */
  cover_b64: string;
}

export interface NewClip extends ClipEdit {
  topic_id: number;
  topic_name: string;
  duration: number;
  video_local_uri: string;
}

/** Saves a draft. `services/videos/uploads` uploads its video later. */
export async function saveClip(clip: NewClip): Promise<{ id: number; name: string }> {
  const reply = requireSuccess(await api.call('/api/studio/save-clip', clip), 'Could not save');
  return { id: number(reply.clip_id), name: text(reply.clip_name) || 'clip' };
}

export async function updateClip(id: number, edit: ClipEdit): Promise<void> {
  const params = { clip_id: id, ...edit };
  requireSuccess(await api.call('/api/studio/update-clip', params), 'Could not update');
}

export async function publishClip(id: number): Promise<void> {
  requireSuccess(await api.call('/api/studio/publish', { clip_id: id }), 'Could not publish');
}

export async function deleteClip(id: number): Promise<void> {
  throwIfRefused(await api.call('/api/studio/delete-clip', { clip_id: id }), 'Could not delete');
}

/** Sends the link of the post that shows the clip. Returns a text about what happens next. */
export async function proveClip(id: number, postUrl: string): Promise<string> {
  const params = { clip_id: id, post_url: postUrl };
  const reply = requireSuccess(
    await api.call('/api/studio/submit-proof', params),
    'Could not submit proof',
  );
  return text(reply.message) || 'We will verify your post within 72 hours.';
}

/** Likes a clip or removes the like. Returns the new state. */
export async function setLiked({ id, likes }: Pick<Clip, 'id' | 'likes'>, isLiked: boolean) {
  const toggle = async () =>
    requireSuccessOr(await api.call('/api/studio/like', { clip_id: id }), 'Could not like');
  const reply = await toggleTo(isLiked, toggle, ({ liked }) => liked);
  return { liked: Boolean(reply.liked), likes: number(firstPresent(reply.likes), likes) };
}

export async function bookmarkClip(id: number): Promise<void> {
  throwIfRefused(
    await api.call('/api/studio/save-clip-bookmark', { clip_id: id }),
    'Could not save',
  );
}

/** Counts a view. Nothing waits for the reply. */
export const countView = (id: number): void =>
  void api.call('/api/studio/view', { clip_id: id }).catch(() => undefined);

/** Returns "999", "1.0K" or "12.3K". */
export const countWithDecimal = (count: number): string =>
  count < 1_000 ? String(count) : `${(count / 1_000).toFixed(1)}K`;

/** Returns "999", "1K" or "1.3K". */
export const shortCount = (count: number): string => countWithDecimal(count).replace('.0K', 'K');
