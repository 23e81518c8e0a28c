import { rm, stat } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { accountById } from '@/local-server/areas/accounts';
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { isPost, isSamePost } from '@/local-server/areas/earn/platforms';
import { notify } from '@/local-server/areas/notifications';
import { follows, nameFor } from '@/local-server/areas/people/members';
import { DAY, HOUR, kenyanClock } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { dropPicture } from '@/local-server/kernel/pictures';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { tierProgress } from '@/utils/creatorTiers';
import { roundedAgo } from '@/utils/dates';
import { toServerTime } from '@/utils/time';
import { joinedTaskers, payGold, taskersOf } from './taskers';
import { payForTopic, topicNamed } from './topics';

/** How long the check of a post takes. */
const CHECK_MS = 60_000;
/** Paid for a clip that was also posted elsewhere. */
const PROOF_GOLD = 50;

export interface Proof {
  url: string;
  state: 'submitted' | 'verified' | 'rejected';
  at: number;
}

/** What the maker can edit. */
export interface Edits {
  caption: string;
  overlayText: string;
  effect: string;
  music: string;
  captionOn: boolean;
  coverFrame: number;
}

export interface Clip extends Edits {
  id: number;
  ownerId: number;
  /** The name of the topic, because members don't name their clips. */
  name: string;
  topicId: number;
  state: 'draft' | 'submitted' | 'in_review' | 'published';
  /** In seconds. */
  duration: number;
  /** The name of the stored file. Undefined until the upload is complete. */
  video?: string;
  cover: string;
  /** Each member counts once. */
  viewers: number[];
  likedBy: number[];
  savedBy: number[];
  proof?: Proof;
  /** All the Gold that was paid for the clip. */
  gold?: number;
  createdAt: number;
  publishedAt?: number;
}

const NO_EDITS: Edits = {
  caption: '',
  overlayText: '',
  effect: '',
  music: '',
  captionOn: false,
  coverFrame: 0,
};

const makeClip = (id: number, ownerId: number, name: string, createdAt: number): Clip => ({
  ...NO_EDITS,
  id,
  ownerId,
  name,
  topicId: 0,
  state: 'draft',
  duration: 0,
  cover: '',
  viewers: [],
  likedBy: [],
  savedBy: [],
  createdAt,
});

/** A video that comes with the server, for the seeded clips. */
const SAMPLE_VIDEO = 'car-wash.mp4';
const SAMPLE_FOLDER = join(__dirname, '..', 'learning', 'files');

/**
 * Maker, topic, caption, picture, age in hours, and viewers. All viewers but the first have liked
 * it.
 */
const PUBLISHED_CLIPS: [number, string, string, string, number, number[]][] = [
  [103, 'My side hustle', 'A car wash that pays my fees', 'car-wash', 50, [12, 101, 104, 106]],
  [106, 'Kisumu on a budget', 'Lunch for 200 bob by the lake', 'pilau', 56, [101, 103]],
  [104, 'Ten questions, two minutes', 'Nine out of ten. Beat that!', 'games', 70, [103, 12, 106]],
];

export const seedClips = (now: number): Clip[] => [
  makeClip(1, 11, 'Free Record', now - 3 * HOUR),
  makeClip(2, 12, 'Nairobi in a minute', now - HOUR),
  ...PUBLISHED_CLIPS.map(([makerId, name, caption, cover, hours, viewers], index): Clip => {
    const publishedAt = now - hours * HOUR;
    return {
      ...makeClip(3 + index, makerId, name, publishedAt - HOUR),
      topicId: topicNamed(name)?.id ?? 0,
      state: 'published',
      caption,
      duration: 4,
      video: SAMPLE_VIDEO,
      cover: `/media/${cover}.webp`,
      viewers,
      likedBy: viewers.slice(1),
      publishedAt,
    };
  }),
];

const notFound = () => new Refusal('not_found', 'This clip was not found.');

/**
 * Returns whether a member can see a clip. Drafts are only for their maker, and for staff, who
 * review them.
 */
export const maySeeClip = (world: World, caller: Account, { state, ownerId }: Clip): boolean =>
  ownerId === caller.id ||
  caller.isSystem ||
  (state === 'published' && !isBlocked(world, ownerId, caller.id));

export function visibleClip(world: World, caller: Account, id: number): Clip {
  const clip = byId(world.state.studio.clips, id);
  if (!clip || !maySeeClip(world, caller, clip)) throw notFound();
  return clip;
}

export function ownClip(world: World, caller: Account, id: number): Clip {
  const clip = byId(world.state.studio.clips, id);
  if (clip?.ownerId !== caller.id) throw notFound();
  return clip;
}

export const clipsOf = (world: World, userId: number): Clip[] =>
  world.state.studio.clips
    .filter(({ ownerId }) => ownerId === userId)
    .sort((a, b) => b.createdAt - a.createdAt || b.id - a.id);

/** Returns the clips in a member's feed, newest first. */
export const publishedClips = (world: World, caller: Account): Clip[] =>
  world.state.studio.clips
    .filter((clip) => clip.state === 'published' && maySeeClip(world, caller, clip))
    .sort((a, b) => (b.publishedAt ?? 0) - (a.publishedAt ?? 0) || b.id - a.id);

const videoUrl = ({ id, video }: Clip) => video && `/studio/clips/${id}/video`;

/**
 * Returns how many taskers a clip has brought. Members who join don't say which clip they saw, so
 * they count for the newest one at that time.
 */
function taskersBy(world: World, { ownerId, publishedAt }: Clip): number {
  if (!publishedAt) return 0;
  const laterTimes = world.state.studio.clips
    .filter((other) => other.ownerId === ownerId)
    .flatMap((other) => other.publishedAt ?? [])
    .filter((at) => at > publishedAt);
  return joinedTaskers(world, ownerId, publishedAt, Math.min(...laterTimes));
}

/** Returns a clip as lists of clips show it. */
export function clipRow(world: World, viewerId: number, clip: Clip) {
  const { id, ownerId, name, proof } = clip;
  const creator = nameFor(world, ownerId, viewerId, '');
  const code = creator && accountById(world, ownerId)?.referralCode;
  return {
    id,
    state: clip.state,
    name,
    topic_name: name,
    topic: name,
    caption: clip.caption,
    overlay_text: clip.overlayText,
    selected_effect: clip.effect,
    selected_music: clip.music,
    caption_on: clip.captionOn,
    cover_frame: clip.coverFrame,
    duration: clip.duration,
    video_url: videoUrl(clip),
    cover_url: clip.cover,
    views: clip.viewers.length,
    likes: clip.likedBy.length,
    saves: clip.savedBy.length,
    taskers: taskersBy(world, clip),
    liked: clip.likedBy.includes(viewerId),
    // Members who hide can't be found through their clips either.
    user_id: creator ? ownerId : undefined,
    creator_name: creator || 'A member',
    referral_code: code,
    // Only the maker sees what the clip was paid, and the link, which shows who they are elsewhere.
    ...(ownerId === viewerId && {
      post_url: proof?.url,
      verification_status: proof?.state,
      earned_label: clip.gold ? `${clip.gold} Gold` : '',
    }),
    created: kenyanClock(clip.createdAt),
    create_date: toServerTime(clip.createdAt),
    time_ago: roundedAgo(clip.publishedAt ?? clip.createdAt, world.now()),
    tier: creator && tierProgress(taskersOf(world, ownerId)).name,
  };
}

/** Returns a clip with the extra details that the feed shows. */
export function feedRow(world: World, viewerId: number, clip: Clip) {
  const { ownerId, publishedAt = 0 } = clip;
  const row = clipRow(world, viewerId, clip);
  return {
    ...row,
    initials: initialsOf(nameFor(world, ownerId, viewerId, '')),
    code: row.referral_code,
    is_mine: ownerId === viewerId,
    is_following: follows(world, viewerId, ownerId),
    is_top: publishedAt > world.now() - 7 * DAY,
  };
}

/** Returns a clip as the page of its topic shows it. */
export function submissionRow(world: World, viewerId: number, clip: Clip) {
  const row = clipRow(world, viewerId, clip);
  const { id, caption, name: title, creator_name, views, likes } = row;
  return { id, caption, title, creator_name, views, likes, ...extraFields(row) };
}

const initialsOf = (name: string): string =>
  name
    .split(' ')
    .slice(0, 2)
    .map(([first = '']) => first)
    .join('');

export function saveClip(
  world: World,
  caller: Account,
  details: Pick<Clip, 'name' | 'topicId' | 'duration' | 'cover'> & Edits,
): Clip {
  const clip = { ...makeClip(newId(world), caller.id, details.name, world.now()), ...details };
  world.state.studio.clips.push(clip);
  return clip;
}

export function publishClip(world: World, clip: Clip): void {
  if (clip.state === 'published') return;
  if (!clip.video) throw new Refusal('no_video', 'The video of this clip has not arrived yet.');
  Object.assign(clip, { state: 'published', publishedAt: world.now() });
  payForTopic(world, clip);
}

export async function deleteClip(world: World, clip: Clip): Promise<void> {
  const { studio } = world.state;
  studio.clips = studio.clips.filter((other) => other !== clip);
  await world.save();
  dropPicture(world, clip.cover);
  await dropVideo(world, clip.video);
}

/** Deletes all clips of a member who deletes the account. */
export async function deleteClipsOf(world: World, userId: number): Promise<void> {
  await Promise.all(clipsOf(world, userId).map((clip) => deleteClip(world, clip)));
}

/** Adds a member to a list, or removes them if they are already in it. */
export function toggleMember(members: readonly number[], userId: number): number[] {
  const others = members.filter((id) => id !== userId);
  return others.length < members.length ? others : [...members, userId];
}

export const withMember = (members: number[], userId: number): number[] =>
  members.includes(userId) ? members : [...members, userId];

export function proveClip(world: World, clip: Clip, url: string): void {
  if (!isPlain() && clip.proof?.url === url) return;
  if (clip.proof) throw new Refusal('already_sent', 'You already sent a link for this clip.');
  const { posts } = world.state.studio;
  if (posts.some((one) => isSamePost(one, url))) {
    throw new Refusal('already_sent', 'This post was already sent.');
  }
  posts.push(url);
  clip.proof = { url, state: 'submitted', at: world.now() };
}

/** Checks the posts that have waited long enough, and pays for those that exist. */
export function verifyProofs(world: World): void {
  const { clips, proofs } = world.state.studio;
  for (const work of [...clips, ...proofs]) {
    const { ownerId, name, proof } = work;
    if (proof?.state !== 'submitted' || world.now() < proof.at + CHECK_MS) continue;
    proof.state = isPost(proof.url) ? 'verified' : 'rejected';
    if (proof.state === 'rejected') {
      notify(
        world,
        ownerId,
        'system',
        'Your post was not found',
        `The link for “${name}” does not lead to a post.`,
      );
      continue;
    }
    payGold(world, work, PROOF_GOLD, 'Clip shared');
    notify(world, ownerId, 'system', 'Your post was verified', `You earned ${PROOF_GOLD} Gold.`);
  }
}

/** Saves a video that was uploaded completely, and deletes an earlier one. */
export async function saveVideo(world: World, caller: Account, id: number, name: string) {
  const clip = byId(world.state.studio.clips, id);
  if (clip?.ownerId !== caller.id) return { success: false, error: 'This clip was not found' };
  const { size } = await stat(join(world.folder, name));
  if (size === 0) return { success: false, error: 'The video is empty' };
  const previousVideo = clip.video;
  clip.video = name;
  await world.save();
  await dropVideo(world, previousVideo);
  return { success: true, video_url: videoUrl(clip) };
}

export const videoPath = (world: World, name: string): string =>
  join(name === SAMPLE_VIDEO ? SAMPLE_FOLDER : world.folder, basename(name));

async function dropVideo(world: World, name: string | undefined): Promise<void> {
  if (name && name !== SAMPLE_VIDEO) await rm(join(world.folder, name), { force: true });
}
