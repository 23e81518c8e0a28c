import { notify } from '@/local-server/areas/notifications';
import { type Clip, ownClip } from '@/local-server/areas/studio/clips';
import { byId, newId } from '@/local-server/kernel/ids';
import { savePicture } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { payShillings, reclaimPay, tooLate } from './payment';
import { isSamePost, type Platform, platformOf } from './platforms';

/** In shillings: paid for the video, and again when enough people have seen it. */
const PAYMENT = 50;

/** What the member confirms about a video. */
export const RULES = ['min_length', 'hashtag', 'tagged', 'shows_app'] as const;

type ReviewState = 'none' | 'submitted' | 'approved' | 'rejected';

/** A clip from the studio that was posted elsewhere and claimed for payment. */
export interface Video {
  /**
   * Changes whenever the member sends something, so that staff can only decide on what they have
   * seen.
   */
  id: number;
  clipId: number;
  /** The title of the clip, which is kept if the clip is deleted. */
  title: string;
  userId: number;
  platform: Platform;
  postUrl: string;
  checked: readonly (typeof RULES)[number][];
  state: Exclude<ReviewState, 'none'>;
  viewsState: ReviewState;
  /** A screenshot that shows how many people have seen the video. */
  screenshot: string;
  reason: string;
  /** In shillings. */
  payments: number[];
  at: number;
}

const videoOf = (world: World, clip: Clip): Video | undefined =>
  world.state.earn.videos.find(({ clipId }) => clipId === clip.id);

const totalPaid = (payments: number[]): number => payments.reduce((total, paid) => total + paid, 0);

const reply = (clip: Pick<Clip, 'id' | 'name'>, video?: Video) => ({
  clip_id: clip.id,
  title: clip.name,
  post_url: video?.postUrl ?? '',
  platform: video?.platform ?? '',
  state: video?.state ?? 'none',
  views_state: video?.viewsState ?? 'none',
  reason: video?.reason ?? '',
  earned_kes: totalPaid(video?.payments ?? []),
});

/**
 * Returns the member's recorded clips with the state of their claims. Deleted clips are included if
 * they were posted, because the post can still earn money.
 */
export function videosReply({ state }: World, userId: number) {
  const clips = state.studio.clips.filter(({ ownerId }) => ownerId === userId);
  const videos = state.earn.videos.filter((video) => video.userId === userId);
  const postedVideos = videos.filter(
    ({ clipId, state }) => state !== 'rejected' && !byId(clips, clipId),
  );
  return [
    ...clips
      .map((clip) => ({ clip, video: videos.find(({ clipId }) => clipId === clip.id) }))
      .filter(({ clip, video }) => clip.video || video)
      .map(({ clip, video }) => reply(clip, video)),
    ...postedVideos.map((video) => reply({ id: video.clipId, name: video.title }, video)),
  ];
}

export function claimVideo(
  world: World,
  caller: Account,
  clipId: number,
  postUrl: string,
  checked: Video['checked'],
) {
  const clip = ownClip(world, caller, clipId);
  const platform = platformOf(postUrl);
  if (checked.length < RULES.length) {
    throw new Refusal('unchecked', 'Your video must meet all four rules to be paid.');
  }
  const { videos } = world.state.earn;
  if (videos.some((other) => isSamePost(other.postUrl, postUrl) && other.clipId !== clipId)) {
    throw new Refusal('already_sent', 'This post was already sent.');
  }
  let video = videoOf(world, clip);
  if (video && video.state !== 'rejected') {
    throw new Refusal('already_sent', 'You already sent this video.');
  }
  const id = newId(world);
  const submission = { id, platform, postUrl, checked, state: 'submitted' as const, reason: '' };
  if (video) Object.assign(video, submission, { at: world.now() });
  else {
    video = {
      clipId,
      title: clip.name,
      userId: caller.id,
      ...submission,
      viewsState: 'none',
      screenshot: '',
      payments: [],
      at: world.now(),
    };
    videos.push(video);
  }
  return reply(clip, video);
}

export function claimViews(world: World, caller: Account, clipId: number, screenshot: unknown) {
  const video = world.state.earn.videos.find(
    (one) => one.clipId === clipId && one.userId === caller.id,
  );
  if (video?.state !== 'approved' || !['none', 'rejected'].includes(video.viewsState)) {
    throw new Refusal('wrong_state', 'You can’t send a view count for this video now.');
  }
  video.screenshot = savePicture(world, screenshot, video.screenshot);
  Object.assign(video, { id: newId(world), viewsState: 'submitted', reason: '' });
  return reply({ id: clipId, name: video.title }, video);
}

export function videoActions({ state, viewsState }: Video): readonly string[] {
  if (state === 'submitted') return ['approve', 'reject'];
  if (state === 'rejected') return [];
  return viewsState === 'submitted' ? ['views_approve', 'views_reject', 'reverse'] : ['reverse'];
}

/** Decides on a video or its views. Each is paid once, and `reverse` takes all of it back. */
export function decideVideo(world: World, video: Video, action: string, reason: string): void {
  if (!videoActions(video).includes(action)) throw tooLate();
  const { userId } = video;
  const notifyMember = (title: string, body: string, kind: 'money' | 'system' = 'system') =>
    notify(world, userId, kind, title, body);
  const pay = (change: Partial<Video>, title: string) => {
    payShillings(world, userId, 'creator', PAYMENT, 'Creator Challenge');
    Object.assign(video, change, { reason, payments: [...video.payments, PAYMENT] });
    notifyMember(title, `KSh ${PAYMENT} is in your Creator Wallet.`, 'money');
  };
  if (action === 'approve') pay({ state: 'approved' }, 'Your video was approved');
  else if (action === 'views_approve') pay({ viewsState: 'approved' }, '1,000 views: well done');
  else if (action === 'views_reject') {
    Object.assign(video, { viewsState: 'rejected', reason });
    notifyMember('Your view count was not approved', reason);
  } else {
    const wasPaid = action === 'reverse';
    if (wasPaid) {
      reclaimPay(world, userId, 'creator', video.payments, 'Creator Challenge payment taken back');
    }
    // The member can send it again, as if it had never been paid.
    Object.assign(video, { state: 'rejected', viewsState: 'none', payments: [], reason });
    if (wasPaid) notifyMember('A video payment was taken back', reason, 'money');
    else notifyMember('Your video was not approved', reason);
  }
}
