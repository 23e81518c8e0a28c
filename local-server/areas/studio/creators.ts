/*
 * Builds the figures that creators see: their statistics, wallet, public page and weekly ranking.
 * Nothing here changes the world: each function reads the clips, ledgers and invites anew and
 * returns a finished reply. Cash is added up in cents and divided by 100 only in the reply, while
 * Gold comes from the diamond ledger and stays as it is. Statistics and wallet share the same
 * helpers for the balance, pending earnings and Gold, so their figures agree. The public page and
 * the ranking also check what the caller may see of other members.
 */
import { accountById } from '@/local-server/areas/accounts';
import { movesOf } from '@/local-server/areas/money';
import { boardName, follows, isHidden, mayRank } from '@/local-server/areas/people/members';
import { invitesOf } from '@/local-server/areas/referrals';
import { FLOORS, inShillings, potOf, purseOf } from '@/local-server/areas/wallet';
import { DAY, kenyanDay, kenyanMonth } from '@/local-server/kernel/days';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { tierProgress } from '@/utils/creatorTiers';
import { kenyanTime, toServerTime } from '@/utils/time';
import { type Clip, clipRow, clipsOf, publishedClips } from './clips';
import { earnedBy, funnelOf, GOLD_TYPE, inviters, taskersOf, VESTING_DAYS } from './taskers';

/** Figures about what creators have earned, from the ledgers for cash and diamonds. */

const publishedBy = (world: World, userId: number): Clip[] =>
  clipsOf(world, userId).filter(({ state }) => state === 'published');

/**
 * Adds up the lengths of the lists, so a member who liked two of the clips counts twice.
 */
const countTotal = (clips: Clip[], field: 'viewers' | 'likedBy'): number =>
  clips.reduce((sum, clip) => sum + clip[field].length, 0);

/** Returns the Gold that a member was paid for clips in a certain time. */
const goldOf = (world: World, userId: number, isInPeriod: (at: number) => boolean): number =>
  world.state.diamonds.entries
    .filter((entry) => entry.userId === userId && entry.type === GOLD_TYPE && isInPeriod(entry.at))
    .reduce((sum, { amount }) => sum + amount, 0);

/**
 * In cents, like `potOf`, so that the two can be added before the division by 100.
 */
const pendingOf = (world: World, userId: number) => earnedBy(world, userId, undefined, true);

/**
 * Covers published clips only, so drafts add neither views nor likes. The two Gold figures follow
 * the Kenyan calendar: what was paid yesterday drops out of `gold_today`, but stays in `gold`
 * until the month changes. The fields of `funnelOf` are spread last and would replace earlier ones
 * of the same name.
 */
export function statsOf(world: World, caller: Account) {
  const clips = publishedBy(world, caller.id);
  const now = world.now();
  const taskers = taskersOf(world, caller.id);
  return {
    success: true,
    clips: clips.length,
    views: countTotal(clips, 'viewers'),
    likes: countTotal(clips, 'likedBy'),
    // All that counts for this month's payout, with the balance of earlier months.
    earnings: (potOf(world, caller.id, 'creator') + pendingOf(world, caller.id)) / 100,
    taskers,
    gold: goldOf(world, caller.id, (at) => kenyanMonth(at) === kenyanMonth(now)),
    gold_today: goldOf(world, caller.id, (at) => kenyanDay(at) === kenyanDay(now)),
    tier: tierProgress(taskers).name,
    referral_code: caller.referralCode,
    referrals: invitesOf(world, caller.id).length,
    ...funnelOf(world, caller.id),
  };
}

/**
 * Days of the month, both included. On the 31st the window is closed.
 */
const PAYOUT_DAYS = { first: 25, last: 30 };

/**
 * The progress towards the floor is rounded down and stops at 100, so it shows 100 only once the
 * floor is reached. With 150 cents and a floor of 400, it would be 37.
 */
export function walletOf(world: World, userId: number) {
  const available = potOf(world, userId, 'creator');
  const pending = pendingOf(world, userId);
  const moves = movesOf(world, purseOf(userId, 'creator'));
  // Adds up the moves of the creator purse by where the money came from or went to. Withdrawals
  // have negative amounts, so `total_paid_usd` turns the sign around.
  const sumMoves = (isCounted: (other: string) => boolean) =>
    moves.filter(({ other }) => isCounted(other)).reduce((cents, { amount }) => cents + amount, 0);
  const bounties = earnedBy(world, userId, ['tasker']);
  // Starts from the money that came in, not from the balance, so a withdrawal doesn't lower what
  // was earned. Clip conversions are what remains without the bounties: 120 cents received and 30
  // pending make 150, and with bounties of 10 that leaves 1.40 dollars.
  const earned = sumMoves((other) => other === 'outside usd') + pending;
  const now = world.now();
  // Characters 8 and 9 of the time are the day of the month. It must be the Kenyan day, because
  // the window opens and closes at midnight there.
  const day = Number(kenyanTime(now).slice(8, 10));
  return {
    success: true,
    balance: available / 100,
    tasker_bounties: bounties / 100,
    clip_conversions: (earned - bounties) / 100,
    gold_rewards: goldOf(world, userId, () => true),
    rake_share: 0,
    payout: {
      available_usd: available / 100,
      available_kes: inShillings(available),
      pending_usd: pending / 100,
      vesting_days: VESTING_DAYS,
      floor_progress: Math.min(100, Math.floor((available / FLOORS.creator) * 100)),
      total_paid_usd: -sumMoves((other) => other.startsWith('withdrawal')) / 100,
      in_payout_window: day >= PAYOUT_DAYS.first && day <= PAYOUT_DAYS.last,
      bounty_rate: '$1 per 10 taskers',
    },
    metrics: {
      clips: publishedBy(world, userId).filter((clip) => (clip.publishedAt ?? 0) > now - 30 * DAY)
        .length,
    },
  };
}

/** Returns a creator's page as others see it, or the caller's own page if `userId` is 0. */
export function creatorPage(world: World, caller: Account, userId: number) {
  const creator = accountById(world, userId || caller.id);
  // A hidden creator gives the same error as an unknown id, so the caller can't tell the two
  // apart.
  if (!creator || isHidden(world, creator.id, caller.id)) {
    throw new Refusal('not_found', 'This creator was not found.');
  }
  const { id, name, referralCode } = creator;
  const clips = publishedBy(world, id);
  const taskers = taskersOf(world, id);
  // Renamed because the imported function `follows` is called below.
  const { follows: allFollows } = world.state.people;
  return {
    success: true,
    id,
    name,
    referral_code: referralCode,
    tier: tierProgress(taskers).name,
    following_count: allFollows.filter(({ by }) => by === id).length,
    follower_count: allFollows.filter(({ who }) => who === id).length,
    likes: countTotal(clips, 'likedBy'),
    taskers,
    is_self: id === caller.id,
    is_following: follows(world, caller.id, id),
    clips: clips.map((clip) => clipRow(world, caller.id, clip)),
  };
}

/**
 * One tasker weighs as much as ten likes: 2 taskers and 5 likes score 25.
 */
const TASKER_SCORE = 10;
/**
 * How recently a creator must have joined for the `new` tab.
 */
const NEW_MS = 90 * DAY;

/** Ranks creators by the taskers and likes of the last seven days. */
export function ranking(world: World, caller: Account, tab: 'all' | 'new', limit: number) {
  const since = world.now() - 7 * DAY;
  // The age of the clip decides, not that of the like, so new likes on an older clip add nothing.
  // Clips that the caller can't see are left out too, so scores can differ between callers.
  const clips = publishedClips(world, caller).filter((clip) => (clip.publishedAt ?? 0) >= since);
  // Either taskers or clips are enough to be considered. The set keeps a creator who has both from
  // appearing twice.
  const rows = [...new Set([...inviters(world), ...clips.map(({ ownerId }) => ownerId)])]
    .map((id) => accountById(world, id))
    .filter((account) => account !== undefined)
    .filter(({ id, joinedAt }) => {
      const isNew = joinedAt > world.now() - NEW_MS;
      return mayRank(world, id, caller.id) && (tab === 'all' || isNew);
    })
    .map(({ id }) => {
      const taskers = taskersOf(world, id, since);
      const likes = countTotal(
        clips.filter(({ ownerId }) => ownerId === id),
        'likedBy',
      );
      return {
        user_id: id,
        name: boardName(world, id),
        score: taskers * TASKER_SCORE + likes,
        taskers,
      };
    })
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score || a.user_id - b.user_id)
    .map((row, index) => ({ rank: index + 1, ...row }));
  // Ranks are given before the list is cut, so `my_rank` can lie beyond `limit`. It is undefined
  // if the caller has no score or isn't part of this tab.
  return {
    success: true,
    rankings: rows.slice(0, limit),
    my_rank: rows.find(({ user_id }) => user_id === caller.id),
    updated: toServerTime(world.now()),
  };
}
