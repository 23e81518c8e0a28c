/*
 * Serves a small catalogue of videos and pays members coins for watching them. A start call saves
 * a Watch with the server's time. The complete call compares the clock with that time, pays
 * through addDiamonds and writes the amount on the same Watch. The daily limit, the first-watch
 * bonus and the stats are all worked out from paid watches, so a watch that was started but not
 * paid counts for nothing.
 */
import { area } from '@/local-server/kernel/area';
import { kenyanDay } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { idParam, numberParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { addDiamonds } from './diamonds';
import { configById } from './rounds/configs';

/** How many videos a member can be paid for each day. */
const MAX_A_DAY = 5;
/**
 * XP is not stored here. The stats multiply it by the number of paid watches, so 3 watches show
 * 30.
 */
const XP_A_VIDEO = 10;
/** How much of a video has to be watched. It is a little less than 90%, because the app rounds. */
const MIN_SHARE = 0.89;

/**
 * One start of a video. A member can have several unpaid watches of the same video, and completing
 * one changes it in place.
 */
interface Watch {
  id: number;
  userId: number;
  videoId: number;
  startedAt: number;
  /** Gold, once it was completed. */
  paid?: number;
  /**
   * Set together with `paid`. The day of payment, not the day of the start, is the one whose limit
   * the watch uses up.
   */
  paidAt?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    watches: Watch[];
  }
}

/**
 * The order matters: a category's ID is its position plus one, both in the stats reply and in the
 * filter that reads it back.
 */
const CATEGORIES = ['Farming', 'Money', 'Phones'] as const;

/**
 * The columns are name, category, seconds, coins, first-watch bonus, level and quiz ID. A video's
 * ID is its row number, and saved watches refer to it, so a row that is inserted or moved would
 * give old watches another video. The conversions below are needed because TypeScript sees each
 * cell as a string or a number.
 */
const VIDEOS = [
  ['Water tomatoes with half the water', 'Farming', 60, 10, 5, 'beginner', 1],
  ['Keep maize dry through the rains', 'Farming', 90, 15, 5, 'intermediate', 1],
  ['A budget on one page', 'Money', 60, 10, 5, 'beginner', 6],
  ['What a loan really costs', 'Money', 120, 20, 10, 'intermediate', 6],
  ['Take a photo that sells', 'Phones', 45, 8, 4, 'beginner', 11],
  ['Spot a fake message', 'Phones', 75, 12, 6, 'beginner', 11],
].map(([name, category, seconds, coins, bonus, level, quizId], index) => ({
  id: index + 1,
  name: String(name),
  category: category as (typeof CATEGORIES)[number],
  seconds: Number(seconds),
  coins: Number(coins),
  bonus: Number(bonus),
  level: String(level),
  quizId: Number(quizId),
}));

type Video = (typeof VIDEOS)[number];

const finishedWatches = (world: World, userId: number): Watch[] =>
  world.state.watches.filter((watch) => watch.userId === userId && watch.paid !== undefined);

/**
 * A watch that starts before midnight in Kenya and is paid after it belongs to the second day. The
 * start time is used if a paid watch has no paidAt.
 */
const watchesToday = (world: World, userId: number): Watch[] =>
  finishedWatches(world, userId).filter(
    ({ startedAt, paidAt = startedAt }) => kenyanDay(paidAt) === kenyanDay(world.now()),
  );

/**
 * Also true for a member without paid watches, because `every` accepts an empty list.
 */
const isFirstWatch = (world: World, userId: number, { id }: Video): boolean =>
  finishedWatches(world, userId).every(({ videoId }) => videoId !== id);

/**
 * The result depends on whether this video was paid before: video 1 gives 10 + 5 = 15 the first
 * time and 10 later.
 */
const rewardOf = (world: World, userId: number, video: Video): number =>
  video.coins + (isFirstWatch(world, userId, video) ? video.bonus : 0);

const videoReply = (world: World, userId: number, video: Video) => ({
  id: video.id,
  name: video.name,
  category_name: video.category,
  description: `${video.name}: what to do, step by step.`,
  coins_reward: video.coins,
  first_watch_bonus: video.bonus,
  total_reward: rewardOf(world, userId, video),
  is_first_watch: isFirstWatch(world, userId, video),
  video_duration: video.seconds,
  skill_level: video.level,
});

function videoOf(id: number): Video {
  const video = byId(VIDEOS, id);
  if (!video) throw new Refusal('Video not found');
  return video;
}

/** Throws if the member can't be paid for this video today. */
function checkDailyLimit(world: World, userId: number, videoId: number): void {
  // The check for the same video comes first, so a member who has used up the day and repeats one
  // of its videos is told about the video, not about the limit.
  const watches = watchesToday(world, userId);
  if (watches.some((one) => one.videoId === videoId)) {
    throw new Refusal('You have already watched this video today.');
  }
  if (watches.length >= MAX_A_DAY) {
    throw new Refusal('You have reached your daily limit. Come back tomorrow!');
  }
}

const rpcRoutes: RpcRoutes = {
  '/learn/stats': member(({ world, caller }, params) => {
    // Category IDs start at 1. Without a category the index is -1, which finds nothing, and the
    // filter below then keeps all videos.
    const category = CATEGORIES[(numberParam(params, 'category') ?? 0) - 1];
    const watches = finishedWatches(world, caller.id);
    const remaining = Math.max(0, MAX_A_DAY - watchesToday(world, caller.id).length);
    const toRows = (videos: Video[]) => videos.map((video) => videoReply(world, caller.id, video));
    return {
      success: true,
      remaining_watches: remaining,
      daily_limit: MAX_A_DAY,
      limit_reached: remaining === 0,
      stats: {
        total_coins_earned: watches.reduce((sum, { paid = 0 }) => sum + paid, 0),
        total_videos_watched: watches.length,
        total_xp_earned: watches.length * XP_A_VIDEO,
      },
      featured_videos: toRows(VIDEOS.slice(0, 1)),
      categories: CATEGORIES.map((name, index) => ({ id: index + 1, name })),
      videos: toRows(VIDEOS.filter((video) => !category || video.category === category)),
    };
  }),

  '/learn/video/detail': member(({ world, caller }, params) => {
    const video = videoOf(idParam(params, 'video_id'));
    const quiz = configById(world, video.quizId);
    return {
      success: true,
      video: videoReply(world, caller.id, video),
      already_watched_today: watchesToday(world, caller.id).some(
        ({ videoId }) => videoId === video.id,
      ),
      is_first_watch: isFirstWatch(world, caller.id, video),
      potential_reward: rewardOf(world, caller.id, video),
      related_quizzes: quiz ? [{ id: quiz.id, name: quiz.name }] : [],
    };
  }),

  '/learn/start': member(({ world, caller }, params) => {
    const video = videoOf(idParam(params, 'video_id'));
    // This saves the member from watching a video that can't pay. It reserves nothing, so
    // '/learn/complete' has to check again.
    checkDailyLimit(world, caller.id, video.id);
    const id = newId(world);
    const startedAt = world.now();
    world.state.watches.push({ id, userId: caller.id, videoId: video.id, startedAt });
    return { success: true, watch_id: id };
  }),

  '/learn/complete': member(({ world, caller }, params) => {
    const watch = byId(world.state.watches, idParam(params, 'watch_id'));
    // A watch that doesn't exist gives undefined here, so it gets the same refusal as a watch of
    // another member.
    if (watch?.userId !== caller.id)
      throw new Refusal('We could not find this video. Start it again.');
    // A paid watch skips this block and gets its stored amount again, without a second payment. If
    // isPlain() is true, a repeated call runs the checks again, and on the same day the daily
    // limit refuses it.
    if (watch.paid === undefined || isPlain()) {
      const video = videoOf(watch.videoId);
      checkDailyLimit(world, caller.id, video.id);
      // The time comes from the server's clock, not from the watch_duration that the caller sends.
      if (world.now() - watch.startedAt < video.seconds * 1_000 * MIN_SHARE) {
        throw new Refusal('Watch at least 90% of the video to earn your reward.');
      }
      // This has to be worked out before `paid` is set below. Afterwards this watch would itself
      // count as an earlier one, and the bonus would be lost.
      const reward = rewardOf(world, caller.id, video);
      addDiamonds(world, caller.id, reward, `Watched: ${video.name}`, {
        bucket: 'promo',
        type: 'earn_task',
      });
      Object.assign(watch, { paid: reward, paidAt: world.now() });
    }
    return { success: true, coins_earned: watch.paid };
  }),
};

export default area({ seed: () => ({ watches: [] }), rpcRoutes });
