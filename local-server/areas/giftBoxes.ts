import { area } from '@/local-server/kernel/area';
import { DAY, endOfDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isPlain } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { shortDate } from '@/utils/dates';
import { toServerTime } from '@/utils/time';
import { finishedCrashGames } from './crash';
import { notify } from './notifications';
import { isOver, seatOf } from './pools/contest';
import { hasAnswers, judgedRounds } from './rounds/attempts';
import { addCash, usd } from './wallet';

/** How many finished games fill a box. */
export const BOX_SIZE = 5;
const BOX_LIFE_MS = 30 * DAY;

/** `odds` are in percent, and prizes in whole dollars. */
const TIERS = [
  { tier: 'COMMON', odds: 68, min: 5, max: 25 },
  { tier: 'RARE', odds: 24, min: 50, max: 500 },
  { tier: 'EPIC', odds: 7, min: 1_000, max: 10_000 },
  { tier: 'LEGENDARY', odds: 1, min: 200_000, max: 200_000 },
] as const;

interface GiftBox {
  id: number;
  userId: number;
  /**
   * The number of this box among those that the member has filled by playing, from 1. Undefined if
   * the box was a gift.
   */
  filled?: number;
  expiresAt: number;
  /** Drawn when it was first opened. */
  prize?: { tier: string; dollars: number };
  claimed?: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    giftBoxes: GiftBox[];
  }
}

function gameCountOf(world: World, userId: number): number {
  const pools = world.state.pools.list.filter(
    (contest) => hasAnswers(seatOf(contest, userId)) && isOver(contest, world.now()),
  );
  const rounds = judgedRounds(world, userId).filter(hasAnswers);
  return rounds.length + finishedCrashGames(world, userId).length + pools.length;
}

/** Returns how many games the member has played towards the next box. */
export const boxProgressOf = (world: World, userId: number): number =>
  gameCountOf(world, userId) % BOX_SIZE;

/**
 * Gives a member a gift box. Notifies them, because the box expires and only its own page shows it.
 */
export function giveBox(world: World, userId: number, why: string, boxNumber?: number): void {
  const expiresAt = endOfDay(world.now() + BOX_LIFE_MS);
  world.state.giftBoxes.push({ id: newId(world), userId, filled: boxNumber, expiresAt });
  const words = `${why} Open it by ${shortDate(expiresAt)} to get the cash inside.`;
  notify(world, userId, 'diamond', 'A gift box is ready to open', words, {
    url: '/gifts',
    switchNames: [],
  });
}

/** Returns all boxes of a member, and first adds those that were filled since the last call. */
function boxesOf(world: World, userId: number): GiftBox[] {
  const findOwnBoxes = () => world.state.giftBoxes.filter((box) => box.userId === userId);
  const boxCount = findOwnBoxes().filter(({ filled }) => filled).length;
  const fullCount = Math.floor(gameCountOf(world, userId) / BOX_SIZE);
  for (let boxNumber = boxCount + 1; boxNumber <= fullCount; boxNumber += 1) {
    giveBox(world, userId, `You filled it by finishing ${BOX_SIZE} games.`, boxNumber);
  }
  return findOwnBoxes();
}

/**
 * Returns the boxes that still have something for the member. A drawn prize never expires, but the
 * agreed reply lists only unopened boxes.
 */
const waitingBoxes = (world: World, userId: number): GiftBox[] =>
  boxesOf(world, userId).filter(({ prize, claimed, expiresAt }) =>
    prize ? !claimed && !isPlain() : expiresAt > world.now(),
  );

function boxOf({ world, caller, pathParams }: MemberCall): GiftBox {
  const box = boxesOf(world, caller.id).find(({ id }) => id === Number(pathParams.id));
  if (!box) throw new Refusal('This gift box was not found.');
  return box;
}

function drawPrize(): NonNullable<GiftBox['prize']> {
  let chance = Math.random() * 100;
  const match = TIERS.find(({ odds }) => {
    chance -= odds;
    return chance < 0;
  });
  const { tier, min, max } = match ?? TIERS[0];
  return { tier, dollars: min + Math.floor(Math.random() * (max - min + 1)) };
}

const rpcRoutes: RpcRoutes = {
  '/gift-box/progress': member(({ world, caller }) => {
    const boxes = boxesOf(world, caller.id);
    const pendingBoxes = waitingBoxes(world, caller.id);
    const claimedBoxes = boxes.filter(({ claimed }) => claimed);
    return {
      success: true,
      current: boxProgressOf(world, caller.id),
      target: BOX_SIZE,
      total_earned: boxes.length,
      boxes_opened: boxes.filter(({ prize }) => prize).length,
      total_won: claimedBoxes.reduce((total, { prize }) => total + (prize?.dollars ?? 0), 0),
      has_pending_box: pendingBoxes.length > 0,
      pending_box_id: pendingBoxes[0]?.id ?? 0,
      pending_box_count: pendingBoxes.length,
    };
  }),

  '/gift-box/pending': member(({ world, caller }) => ({
    success: true,
    boxes: waitingBoxes(world, caller.id).map(({ id, prize, expiresAt }) => ({
      id,
      ...(!prize && { expires_at: toServerTime(expiresAt) }),
    })),
  })),

  '/gift-box/open/:id': member((call) => {
    const box = boxOf(call);
    if (!box.prize && box.expiresAt <= call.world.now()) {
      throw new Refusal('This gift box has expired.');
    }
    // Otherwise, the member's other phone would show the prize as a new one.
    if (box.claimed) throw new Refusal('You have already collected this prize.');
    if (box.prize && isPlain()) throw new Refusal('You have already opened this gift box.');
    box.prize ??= drawPrize();
    const { tier, dollars } = box.prize;
    return {
      success: true,
      prize: dollars,
      tier,
      reward: { name: usd(dollars * 100), emoji: '💸' },
    };
  }),

  '/gift-box/claim/:id': member((call) => {
    const box = boxOf(call);
    if (!box.prize) throw new Refusal('Open this gift box first.');
    if (!box.claimed) {
      box.claimed = true;
      addCash(call.world, call.caller.id, 'pool', box.prize.dollars * 100, 'Gift box prize');
    }
    return { success: true };
  }),
};

export default area({
  seed: () => ({ giftBoxes: [] }),
  past: [[4, (world) => giveBox(world, 11, 'It is a gift from Brivano.')]],
  rpcRoutes,
  catchUp(world) {
    const { sessions } = world.state.accounts;
    for (const userId of new Set(Object.values(sessions).map((session) => session.userId))) {
      boxesOf(world, userId);
    }
  },
});
