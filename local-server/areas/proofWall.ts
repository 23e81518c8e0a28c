/*
 * Keeps a wall of payouts that members chose to show, and a list of seeded success stories. A
 * proof stores ids and a time but no amount, so each read looks the amount up among the sent
 * withdrawals and the name for the current viewer. Posting ties a proof to one sent withdrawal of
 * the caller, and a withdrawal can be posted only once. The seeded past makes real withdrawals
 * first and then adds their proofs, so these rows are read in the same way as posted ones.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { numberParam, pageParams } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { roundedAgo } from '@/utils/dates';
import { isBlocked } from './chat/blocks';
import { nameFor } from './people/members';
import { addCash, SHILLINGS_A_DOLLAR, usd } from './wallet';
import { amountOf, netOf, sentWithdrawals, withdrawalsOf, withdrawWinnings } from './withdrawals';

interface Proof {
  id: number;
  userId: number;
  /** The withdrawal that it proves. */
  withdrawalId: number;
  at: number;
}

interface Story {
  userId: number;
  story: string;
  /**
   * Display text, which may be dollars or diamonds. It isn't calculated from the withdrawals.
   */
  earned: string;
  avatar: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    proofs: Proof[];
    stories: Story[];
  }
}

/**
 * Applied after blocked members are filtered out, so their proofs don't use up places.
 */
const MAX_PROOFS = 50;

/** Members can't write this themselves: everybody reads it next to "Verified". */
export const messageAbout = (cents: number): string => `Just withdrew ${usd(cents)} to my wallet!`;

const rpcRoutes: RpcRoutes = {
  '/api/proof-wall/post': member(({ world, caller }, params) => {
    // The phone sends dollars. Rounding is needed because 19.99 * 100 gives 1998.9999999999998,
    // which would never equal 1999 cents. A missing amount counts as 0.
    const cents = Math.round((numberParam(params, 'amount') ?? 0) * 100);
    const { proofs } = world.state;
    const withdrawals = withdrawalsOf(world, caller.id).filter(
      (one) => one.sent && amountOf(one) === cents,
    );
    if (withdrawals.length === 0) throw new Refusal('We found no payout of this amount.');
    // Several payouts can have the same amount, so the first one without a proof is taken. With
    // two payouts of $8.00, two posts succeed and the third is refused as already posted.
    const withdrawal = withdrawals.find(({ id }) =>
      proofs.every(({ withdrawalId }) => withdrawalId !== id),
    );
    if (!withdrawal) throw new Refusal('This payout is already on the Proof Wall.');
    const id = newId(world);
    // The time is that of the post, not of the withdrawal. Appending keeps the newest proof last,
    // which the wall relies on when it takes the end of the list and reverses it.
    proofs.push({ id, userId: caller.id, withdrawalId: withdrawal.id, at: world.now() });
    return { success: true };
  }),

  '/api/proof-wall': member(({ world, caller }) => {
    const withdrawals = sentWithdrawals(world);
    // Built once, so that each proof finds its net amount by id without another search.
    const netAmounts = new Map(withdrawals.map((one) => [one.id, netOf(one)]));
    // The total uses `amountOf`, not the net amounts shown on the wall. It covers all sent
    // withdrawals, including those without a proof and those of members whom the viewer doesn't
    // see.
    const cents = withdrawals.reduce((total, one) => total + amountOf(one), 0);
    return {
      success: true,
      videos: world.state.proofs
        .filter(({ userId }) => !isBlocked(world, userId, caller.id))
        .slice(-MAX_PROOFS)
        .reverse()
        .map(({ userId, withdrawalId, at }) => {
          const netAmount = netAmounts.get(withdrawalId) ?? 0;
          return {
            display_name: nameFor(world, userId, caller.id),
            challenge_name: messageAbout(netAmount),
            amount: netAmount / 100,
            time_ago: roundedAgo(at, world.now()),
          };
        }),
      stats: { total_kes_paid: (cents * SHILLINGS_A_DOLLAR) / 100 },
    };
  }),

  '/api/success-stories': member(({ world, caller }, params) => ({
    success: true,
    stories: world.state.stories
      .filter(({ userId }) => !isBlocked(world, userId, caller.id))
      .slice(0, pageParams(params, 10).limit)
      .map(({ userId, ...story }) => ({
        ...story,
        name: nameFor(world, userId, caller.id),
        verified: sentWithdrawals(world).some((one) => one.userId === userId),
      })),
  })),
};

/**
 * Amounts are in cents. Those of members 102, 106 and 109 match the earnings in their stories
 * below (4_150 is $41.50), so change both together. The position of a row also sets the id of its
 * proof: 9_451 for the first and 9_458 for the last.
 */
const WITHDRAWALS: [daysAgo: number, by: number, cents: number][] = [
  [33, 106, 4_150],
  [26, 109, 1_800],
  [19, 112, 3_075],
  [12, 104, 800],
  [9.1, 102, 1_250],
  [7, 107, 2_240],
  [5, 113, 960],
  [2, 103, 2_600],
];

const past = WITHDRAWALS.map(
  ([daysAgo, userId, cents], index): Past => [
    daysAgo,
    (world) => {
      // The prize has to be added first, so that there are winnings to withdraw.
      addCash(world, userId, 'pool', cents, 'Pool prize');
      withdrawWinnings(world, userId, `254712000${userId}`);
      // Takes the last withdrawal in the list as the one just made, so nothing may add another
      // between these two lines.
      const withdrawalId = world.state.withdrawals.at(-1)?.id ?? 0;
      const id = 9_451 + index;
      world.state.proofs.push({ id, userId, withdrawalId, at: world.now() });
    },
  ],
);

export default area({
  seed: () => ({
    proofs: [],
    stories: [
      {
        userId: 102,
        story: 'Won a quiz pool on the way home and paid my electricity with it.',
        earned: '$12.50',
        avatar: '💡',
      },
      {
        userId: 103,
        story: 'A round of sports questions every evening. My diamonds pay for lunch on Fridays.',
        earned: '240 diamonds',
        avatar: '⚽',
      },
      {
        userId: 106,
        story: 'School fees for this term are paid, and now I know every capital in Africa.',
        earned: '$41.50',
        avatar: '🎒',
      },
      {
        userId: 109,
        story: 'Between two rides I play two rounds. That was a new tyre for the boda.',
        earned: '$18.00',
        avatar: '🛵',
      },
    ],
  }),
  past,
  rpcRoutes,
});
