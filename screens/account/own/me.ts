/*
 * Turns the profile reply into the Me object that the account views draw from. readMe fetches the
 * reply, refuses an empty one and passes the rest to toMe, which maps server fields to properties
 * and names fallbacks such as level 1 or the tier Newcomer. winRateOf, joinedIn and achievementsOf
 * then derive values from the result without changing it, so views can call them on each render.
 */
import { flag, listOf, media, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { cosmeticsIn } from '@/member-frame/data/cosmetics';
import { readProfile } from '@/services/me';
import { requireReply } from '@/utils/reply';

/**
 * Derived from toMe, so a property added or renamed there changes this type as well, and the
 * compiler points out the views that no longer fit.
 */
export type Me = ReturnType<typeof toMe>;

/** The member's own profile, with what they have played, earned and delivered. */
const toMe = recordOf({
  name: textFrom('name'),
  username: textFrom(['username', 'login']),
  email: textFrom('email'),
  login: textFrom('login'),
  phone: textFrom('phone'),
  avatar: media('avatar_url'),
  isVerified: flag('verified'),
  bio: textFrom('bio'),
  country: textFrom('country', 'Kenya'),
  timezone: textFrom('timezone', 'GMT+3'),
  level: numberOr('level', 1),
  tier: textFrom('level_name', 'Newcomer'),
  joinDate: textFrom('join_date'),
  quizCount: numberFrom('quizzes_played'),
  wonCount: numberFrom('won'),
  winRate: numberFrom('win_rate'),
  streak: numberFrom('streak'),
  followerCount: numberFrom('followers'),
  followingCount: numberFrom('following'),
  deliveredCount: numberFrom('tasks_delivered'),
  /** In dollars. */
  withdrawn: numberFrom('total_withdrawn'),
  categories: listOf(
    'top_categories',
    recordOf({
      name: textFrom('name', 'Category'),
      total: numberFrom('total'),
      wonCount: numberFrom('won'),
    }),
  ),
  badges: listOf(
    'badges',
    recordOf({
      name: textFrom('name'),
      icon: textFrom(['icon', 'icon_name']),
      description: textFrom('description'),
    }),
  ),
  attempts: listOf(
    'recent_attempts',
    recordOf({
      name: textFrom('name'),
      date: textFrom('date'),
      score: numberFrom('score'),
      hasPassed: flag('passed'),
    }),
  ),
  cosmetics: cosmeticsIn,
});

/**
 * Rejects instead of returning a default profile, and lets errors from the two calls in its first
 * line through to the caller. The test for keys has to come before toMe, whose fallbacks would
 * make a Newcomer at level 1 out of an empty object.
 */
export async function readMe(): Promise<Me> {
  const reply = requireReply(await readProfile());
  // An empty reply must not look like the profile of a new member.
  if (Object.keys(reply).length === 0) throw new Error();
  return toMe(reply);
}

/** In percent. */
export const winRateOf = ({ total, wonCount }: Me['categories'][number]): number =>
  total > 0 ? Math.round((wonCount / total) * 100) : 0;

/**
 * In lower case because it ends a phrase: Member shows "Joined recently" if the profile has no
 * date.
 */
export const joinedIn = ({ joinDate }: Me): string => joinDate || 'recently';

/** Returns the achievements. The profile doesn't show whether three of them are earned. */
export const achievementsOf = (me: Me) => [
  { name: 'First payout', condition: 'Withdrew $40', mark: '✓', isEarned: me.withdrawn >= 40 },
  { name: 'Perfect ten', condition: '10/10 on paid round', mark: '★', isEarned: false },
  { name: 'Jackpot', condition: 'Perfect round, in time', mark: '◆', isEarned: false },
  { name: 'Week streak', condition: '7 days running', mark: '▲', isEarned: me.streak >= 7 },
  { name: 'Fifty tasks', condition: '50 delivered', mark: '●', isEarned: me.deliveredCount >= 50 },
  { name: 'Duel master', condition: '25 duels won', mark: '⚔', isEarned: false },
  {
    name: 'Four badges',
    condition: 'Four skills verified',
    mark: '✦',
    isEarned: me.badges.length >= 4,
  },
  {
    name: 'Century',
    condition: '100 tasks delivered',
    mark: '∞',
    isEarned: me.deliveredCount >= 100,
  },
];
