import { count, countOr, flag, listOf, media, recordOf, words } from '../../../api/fields';
import { cosmeticsIn } from '../../../member-frame/data/cosmetics';
import { readProfile } from '../../../services/me';
import { requireReply } from '../../../utils/reply';

export type Me = ReturnType<typeof toMe>;

/** The member's own profile, with what they have played, earned and delivered. */
const toMe = recordOf({
  name: words('name'),
  username: words(['username', 'login']),
  email: words('email'),
  login: words('login'),
  phone: words('phone'),
  avatar: media('avatar_url'),
  verified: flag('verified'),
  bio: words('bio'),
  country: words('country', 'Kenya'),
  timezone: words('timezone', 'GMT+3'),
  level: countOr('level', 1),
  tier: words('level_name', 'Newcomer'),
  joined: words('join_date'),
  quizzes: count('quizzes_played'),
  won: count('won'),
  winRate: count('win_rate'),
  streak: count('streak'),
  followers: count('followers'),
  following: count('following'),
  delivered: count('tasks_delivered'),
  /** In dollars. */
  withdrawn: count('total_withdrawn'),
  categories: listOf(
    'top_categories',
    recordOf({ name: words('name', 'Category'), total: count('total'), won: count('won') }),
  ),
  badges: listOf(
    'badges',
    recordOf({
      name: words('name'),
      icon: words(['icon', 'icon_name']),
      description: words('description'),
    }),
  ),
  attempts: listOf(
    'recent_attempts',
    recordOf({
      name: words('name'),
      date: words('date'),
      score: count('score'),
      passed: flag('passed'),
    }),
  ),
  cosmetics: cosmeticsIn,
});

export async function readMe(): Promise<Me> {
  const sent = requireReply(await readProfile());
  // An empty reply must not look like the profile of a new member.
  if (Object.keys(sent).length === 0) throw new Error();
  return toMe(sent);
}

/** In percent. */
export const successOf = ({ total, won }: Me['categories'][number]): number =>
  total > 0 ? Math.round((won / total) * 100) : 0;

export const joinedIn = ({ joined }: Me): string => joined || 'recently';

/** Returns the achievements, which depend only on the figures of the profile. */
export const achievementsOf = (me: Me) => [
  { name: 'First payout', line: 'Withdrew $40', mark: '✓', earned: me.withdrawn >= 40 },
  { name: 'Week streak', line: '7 days running', mark: '▲', earned: me.streak >= 7 },
  { name: 'Fifty tasks', line: '50 delivered', mark: '●', earned: me.delivered >= 50 },
  { name: 'Four badges', line: 'Four skills verified', mark: '✦', earned: me.badges.length >= 4 },
  { name: 'Century', line: '100 tasks delivered', mark: '∞', earned: me.delivered >= 100 },
];
