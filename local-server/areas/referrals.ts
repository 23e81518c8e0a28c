import { area } from '@/local-server/kernel/area';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { shortDate } from '@/utils/dates';
import { addDiamonds } from './diamonds';
import { countedPlays } from './friendQuizzes/quiz';
import { notify } from './notifications';
import { nameFor } from './people/members';
import { isOver, seatOf } from './pools/contest';
import { hasAnswers, judgedRounds } from './rounds/attempts';

/** In Gold, for the member who sent the link and for the new member. */
const REWARD = 50;

export interface Invite {
  by: number;
  userId: number;
  at: number;
  /** When both members were rewarded, after the new member's first round. */
  paidAt?: number;
  /** The steps that the new member has taken. Members who make clips are paid for each step. */
  steps?: Partial<
    Record<
      'visit' | 'signup' | 'test' | 'pool' | 'application' | 'tasker',
      { at: number; paid?: boolean }
    >
  >;
}

export const inviteLink = (origin: string, { referralCode }: Account): string =>
  `${origin}/?ref=${referralCode}`;

/** Called once, when a new member's account is opened, so nobody is invited twice. */
export function rememberInvite(world: World, inviterId: number, userId: number): void {
  world.state.earn.invites.push({ by: inviterId, userId, at: world.now() });
}

export function joinByCode(world: World, referralCode: string, userId: number): void {
  const code = referralCode.toUpperCase();
  const inviter = world.state.accounts.accounts.find((one) => one.referralCode === code);
  if (inviter) rememberInvite(world, inviter.id, userId);
}

export function payReward(world: World, invite: Invite): void {
  invite.paidAt = world.now();
  const goldDetails = { type: 'earn_referral', bucket: 'promo' } as const;
  addDiamonds(world, invite.by, REWARD, 'A friend joined with your link', goldDetails);
  addDiamonds(world, invite.userId, REWARD, 'You joined with a friend’s link', goldDetails);
  const name = nameFor(world, invite.userId, invite.by, 'a friend');
  notify(
    world,
    invite.by,
    'diamond',
    'Your friend has played',
    `You earned ${REWARD} Gold for inviting ${name}.`,
    { switchNames: ['notif_referrals'] },
  );
  const thanks = `You earned ${REWARD} Gold for joining through a friend’s link.`;
  notify(world, invite.userId, 'diamond', 'Thank you for playing', thanks);
}

/** Returns whether a member has finished any kind of quiz with at least one answer. */
export function hasPlayed(world: World, userId: number): boolean {
  return (
    judgedRounds(world, userId).some(hasAnswers) ||
    world.state.quizzes.attempts.some((quiz) => quiz.userId === userId && quiz.result?.answered) ||
    // Many new members join through the link to a friend quiz.
    world.state.friendQuizzes.some((quiz) =>
      countedPlays(quiz).some((one) => one.userId === userId),
    ) ||
    world.state.pools.list.some(
      (pool) => hasAnswers(seatOf(pool, userId)) && isOver(pool, world.now()),
    )
  );
}

export const invitesOf = ({ state }: World, userId: number): Invite[] =>
  state.earn.invites.filter(({ by }) => by === userId);

const rewardTotal = (world: World, userId: number): number =>
  REWARD * invitesOf(world, userId).filter(({ paidAt }) => paidAt).length;

const rpcRoutes: RpcRoutes = {
  '/affiliate/stats': member(({ world, caller, origin }) => {
    const invites = invitesOf(world, caller.id);
    const paidInvites = invites.filter(({ paidAt }) => paidAt);
    return {
      success: true,
      referral_url: inviteLink(origin, caller),
      referral_code: caller.referralCode,
      signup_count: invites.length,
      tested_count: paidInvites.length,
      invited: invites.map(({ userId, at, paidAt }) => ({
        who: nameFor(world, userId, caller.id, 'Member'),
        when: shortDate(at),
        state: paidAt ? 'Paid' : 'Joined',
        reward: paidAt ? `+${REWARD} ◇` : '—',
        kind: paidAt ? 'ok' : 'wait',
      })),
      stats: {
        total_earned: rewardTotal(world, caller.id),
        pending: REWARD * (invites.length - paidInvites.length),
        total_commissions: invites.length,
      },
    };
  }),

  '/affiliate/copy-link': member(() => ({ success: true })),
};

export default area({
  rpcRoutes,
  catchUp(world) {
    for (const invite of world.state.earn.invites) {
      if (!invite.paidAt && hasPlayed(world, invite.userId)) payReward(world, invite);
    }
  },
});
