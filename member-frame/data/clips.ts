import { api } from '../../api/backend';
import { count, flag, recordOf, unlessFalse, words } from '../../api/fields';
import { number, present, text } from '../../utils/json';
import { succeeded, succeededOr, unrefused } from '../../utils/reply';
import { toggleTo } from '../../utils/toggleTo';
import { rowsIn } from './unwrap';

/**
 * A creator's clip. It keeps the server's own names, for it also travels whole in the params of a
 * page: `toClip` reads both.
 */
export type Clip = ReturnType<typeof toClip>;

export const toClip = recordOf({
  /** 0 for a recording that is not saved yet. */
  id: count('id'),
  /** "draft", "submitted", "in_review" or "published". */
  state: words('state'),
  name: words('name'),
  topic_name: words('topic_name'),
  topic: words('topic'),
  caption: words('caption'),
  overlay_text: words('overlay_text'),
  selected_effect: words('selected_effect'),
  selected_music: words('selected_music'),
  caption_on: flag('caption_on'),
  /** One of eight, from 0. */
  cover_frame: count('cover_frame'),
  /** In seconds. */
  duration: count('duration'),
  /** Empty until the upload has arrived. */
  video_url: words('video_url'),
  cover_url: words('cover_url'),
  views: count('views'),
  likes: count('likes'),
  saves: count('saves'),
  liked: flag('liked'),
  /** How many members it brought in. */
  taskers: count('taskers'),
  referral_code: words(['referral_code', 'code']),
  /** 0 when the server names nobody. */
  user_id: count(['user_id', 'creator_id']),
  creator_name: words('creator_name'),
  initials: words('initials'),
  tier: words('tier'),
  tags: words(['tags', 'hashtags']),
  emoji: words('emoji'),
  post_url: words('post_url'),
  verification_status: words('verification_status'),
  /** Ready to show, as the two after it. */
  created: words('created'),
  time_ago: words('time_ago'),
  earned_label: words('earned_label'),
  create_date: words('create_date'),
  /** None where the server doesn't tell. */
  is_mine: ({ is_mine }) => (typeof is_mine === 'boolean' ? is_mine : undefined),
  is_following: flag('is_following'),
  /** Belongs to the best of this week. */
  is_top: unlessFalse('is_top'),
  /** Ready to show, in place of the date. */
  when: words('when'),
  kind: words('kind'),
  slot: words('slot'),
  description: words(['description', 'body']),
});

async function readClips(path: string, limit: number): Promise<Clip[]> {
  return rowsIn(await api.read(path, { limit }), 'clips').map((clip) => toClip(clip));
}

export const readMyClips = (limit = 50) => readClips('/api/studio/my-clips', limit);

/** What creators have published. */
export const readClipFeed = (limit = 20) => readClips('/api/studio/feed', limit);

/** What the maker decides on in the editor. */
export interface ClipEdit {
  caption: string;
  overlay_text: string;
  selected_effect: string;
  selected_music: string;
  caption_on: boolean;
  cover_frame: number;
  /** A picture in base64; empty for none. */
  cover_b64: string;
}

export interface NewClip extends ClipEdit {
  topic_id: number;
  topic_name: string;
  duration: number;
  video_local_uri: string;
}

/** Makes a draft. Its video follows by itself (`services/uploads`). */
export async function saveClip(clip: NewClip): Promise<{ id: number; name: string }> {
  const reply = succeeded(await api.call('/api/studio/save-clip', clip), 'Could not save');
  return { id: number(reply.clip_id), name: text(reply.clip_name) || 'clip' };
}

export async function updateClip(id: number, edit: ClipEdit): Promise<void> {
  const sent = { clip_id: id, ...edit };
  succeeded(await api.call('/api/studio/update-clip', sent), 'Could not update');
}

export async function publishClip(id: number): Promise<void> {
  succeeded(await api.call('/api/studio/publish', { clip_id: id }), 'Could not publish');
}

export async function deleteClip(id: number): Promise<void> {
  unrefused(await api.call('/api/studio/delete-clip', { clip_id: id }), 'Could not delete');
}

/** Sends the link of the post that shows the clip; answers what happens next. */
export async function proveClip(id: number, postUrl: string): Promise<string> {
  const sent = { clip_id: id, post_url: postUrl };
  const reply = succeeded(
    await api.call('/api/studio/submit-proof', sent),
    'Could not submit proof',
  );
  return text(reply.message) || 'We will verify your post within 72 hours.';
}

/** Likes a clip or takes the like back, and tells how it stands then. */
export async function setLiked({ id, likes }: Pick<Clip, 'id' | 'likes'>, wanted: boolean) {
  const toggle = async () =>
    succeededOr(await api.call('/api/studio/like', { clip_id: id }), 'Could not like');
  const reply = await toggleTo(wanted, toggle, ({ liked }) => liked);
  return { liked: Boolean(reply.liked), likes: number(present(reply.likes), likes) };
}

export async function bookmarkClip(id: number): Promise<void> {
  unrefused(await api.call('/api/studio/save-clip-bookmark', { clip_id: id }), 'Could not save');
}

/** Counts that the member opened it; nobody waits for that. */
export const countView = (id: number): void =>
  void api.call('/api/studio/view', { clip_id: id }).catch(() => undefined);

/** "999", then "1.0K" and "12.3K". */
export const countInTenths = (count: number): string =>
  count < 1_000 ? String(count) : `${(count / 1_000).toFixed(1)}K`;

/** "999", then "1K" and "1.3K". */
export const shortCount = (count: number): string => countInTenths(count).replace('.0K', 'K');
