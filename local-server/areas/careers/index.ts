/*
 * Turns a member's finished quizzes and badges into a skill passport, certificates, a résumé and a
 * career tree, and handles job squads and job invitations. The figures for the first group are
 * worked out on each request from finishedQuizzesOf and earnedBadgesOf, so they can't drift from
 * what was played. Only squads and invitations are stored in the world state, where joining and
 * answering change them directly.
 */
import { accountById } from '@/local-server/areas/accounts';
import { earnedBadgesOf } from '@/local-server/areas/badges';
import { boardName, mayRank } from '@/local-server/areas/people/members';
import { CATEGORIES } from '@/local-server/areas/rounds/bank';
import { area } from '@/local-server/kernel/area';
import { DAY, kenyanDay } from '@/local-server/kernel/days';
import { choiceParam, textParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { codeFor } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate } from '@/utils/time';
import {
  categoriesOf,
  type FinishedQuiz,
  finishedQuizzesOf,
  levelOf,
  winCountIn,
  winRate,
} from './finished';

interface Squad {
  id: number;
  name: string;
  description: string;
  industry: string;
  /** How many members it has besides those on this server. */
  others: number;
  /**
   * The ids of the members who joined here. The app gets only their number, added to the others.
   */
  members: number[];
}

/**
 * The fields in snake case go to the app under the same names. The user id is taken out before an
 * invitation is sent.
 */
interface Invite {
  id: number;
  userId: number;
  job_title: string;
  company: string;
  message: string;
  salary: string;
  location: string;
  /**
   * Leaves "pending" once, when the member answers, and doesn't change after that.
   */
  state: 'pending' | 'applied' | 'declined';
}

declare module '@/local-server/kernel/world' {
  interface State {
    squads: Squad[];
    jobInvites: Invite[];
  }
}

/**
 * What a member has done in one category. It is built for each request and never stored.
 */
interface Skill {
  id: number;
  /** The code of the category in links. Undefined for topics that aren't in the quiz catalogue. */
  code?: string;
  name: string;
  quizzes: FinishedQuiz[];
  badgeCount: number;
  /** When the latest badge was earned. */
  provedAt?: number;
}

/**
 * Topics outside the catalogue have no id of their own, so they get one from here on, away from
 * low catalogue ids. The third category in a member's list would get 1,002. Such an id depends on
 * the order of the list, so it can change as the member plays.
 */
const FIRST_OTHER_ID = 1_000;

/** Returns what a member has played, and the badges for it, by category. */
function skillsOf(world: World, userId: number): Skill[] {
  const badges = earnedBadgesOf(world, userId);
  // The list starts from the finished quizzes, so a badge shows up only in a category that has at
  // least one. Pools have no category and don't lead to a skill.
  return categoriesOf(finishedQuizzesOf(world, userId)).map(({ name, quizzes }, index) => {
    // Quizzes carry only the name of their category, so the catalogue entry is found by name.
    const match = CATEGORIES.find((category) => category.name === name);
    // The times serve both for the number of badges and for the latest one. The latest is set only
    // if there are any, because Math.max without arguments gives -Infinity.
    const badgeTimes = badges.filter(({ category }) => category === name).map(({ at }) => at);
    return {
      id: match?.id ?? FIRST_OTHER_ID + index,
      code: match?.code,
      name,
      quizzes,
      badgeCount: badgeTimes.length,
      ...(badgeTimes.length > 0 && { provedAt: Math.max(...badgeTimes) }),
    };
  });
}

/**
 * Built from the member and the category code alone, so an id can be checked later without a
 * stored list of certificates. Changing this text would make ids that were already given out
 * unknown.
 */
const certificateId = (userId: number, { code }: Skill) => `SK-${codeFor(`${userId} ${code}`, 8)}`;

/** Returns what a skill certificate with this id is about. */
export function skillCertificateFor(world: World, id: string | undefined) {
  // An id can't be turned back into a member, so this works out the ids of all skills, account by
  // account, until one matches.
  for (const { id: userId } of world.state.accounts.accounts) {
    const skill = skillsOf(world, userId).find((one) => certificateId(userId, one) === id);
    // A skill without a badge has no certificate, even if its id matches.
    if (skill?.provedAt) return { userId, title: skill.name, at: skill.provedAt };
  }
  return undefined;
}

/** How many wins add a fruit to the career tree. */
const WINS_PER_FRUIT = 3;

/**
 * The order matters, because a stage is found by its position. Clients get the stage by these
 * names and a readable label beside it.
 */
const STAGES = ['seed', 'sprout', 'sapling', 'young_tree', 'mature_tree', 'full_tree'] as const;
const POINTS_PER_STAGE = 120;

/**
 * A quiz gives 5 points, a win 10 more and a badge 50. For 10 quizzes with 4 wins and 1 badge,
 * that is 50 + 40 + 50 = 140.
 */
const pointsOf = (world: World, userId: number): number => {
  const quizzes = finishedQuizzesOf(world, userId);
  return 5 * quizzes.length + 10 * winCountIn(quizzes) + 50 * earnedBadgesOf(world, userId).length;
};

/**
 * 140 points give position 1, a sprout, and 250 give position 2, a sapling. From 600 points on,
 * the position stays at the last one, the full tree.
 */
const stageOf = (points: number) =>
  STAGES[Math.min(STAGES.length - 1, Math.floor(points / POINTS_PER_STAGE))] ?? 'seed';

/**
 * Turns "young_tree" into "Young Tree". Each underscore becomes a space, and the letter after it a
 * capital.
 */
const stageLabel = (stage: string): string =>
  stage.replace(/(^|_)(\w)/g, (_, gap, letter) => (gap ? ' ' : '') + letter.toUpperCase());

function squadById(world: World, id: string | undefined): Squad {
  // The id from the path is text, so the stored number is turned into text as well. A missing id
  // matches no squad.
  const squad = world.state.squads.find((one) => String(one.id) === id);
  if (!squad) throw new Refusal('We could not find that squad.');
  return squad;
}

const rpcRoutes: RpcRoutes = {
  '/api/skill-passport': member(({ world, caller }) => {
    const quizzes = finishedQuizzesOf(world, caller.id);
    // The totals cover all quizzes, pools included, so they can be higher than the sum over the
    // skills.
    return {
      success: true,
      skills: skillsOf(world, caller.id).map((skill) => {
        // Applies the levels for a member's whole record to the quizzes of one category, so the
        // label describes that category alone.
        const { name: label, progress } = levelOf(skill.quizzes);
        return {
          category_id: skill.id,
          name: skill.name,
          label,
          attempts: skill.quizzes.length,
          win_rate: winRate(skill.quizzes),
          badge_count: skill.badgeCount,
          progress,
        };
      }),
      total_badges: earnedBadgesOf(world, caller.id).length,
      total_attempts: quizzes.length,
      total_wins: winCountIn(quizzes),
    };
  }),

  '/api/skill-certificate': member(({ world, caller }, params) => {
    const code = textParam(params, 'category_code');
    // Topics outside the catalogue have no code, so they can't be found here.
    const skill = skillsOf(world, caller.id).find((one) => one.code === code);
    // Refuses both a category that the member hasn't played and one in which they have no badge
    // yet.
    if (!skill?.provedAt) throw new Refusal('Earn a badge in this category first.');
    return {
      success: true,
      user_name: caller.name,
      achievement: skill.name,
      date_issued: kenyanDate(skill.provedAt),
      cert_id: certificateId(caller.id, skill),
      total_attempts: skill.quizzes.length,
      win_rate: winRate(skill.quizzes),
      badge_count: skill.badgeCount,
    };
  }),

  '/api/resume': member(({ world, caller }) => {
    const quizzes = finishedQuizzesOf(world, caller.id);
    const badges = earnedBadgesOf(world, caller.id);
    // Uses the same levels as the passport, but over all quizzes of the member.
    const { level, name: levelName } = levelOf(quizzes);
    return {
      success: true,
      user: {
        name: caller.name,
        email: accountById(world, caller.id)?.email ?? '',
        level_code: `L${level}`,
        level_name: levelName,
      },
      stats: {
        challenges: quizzes.length,
        wins: winCountIn(quizzes),
        win_rate: winRate(quizzes),
        badge_count: badges.length,
      },
      badges: badges.map(({ name, category, level: badgeLevel }) => ({
        name,
        category,
        level: badgeLevel,
      })),
    };
  }),

  '/api/career-tree': member(({ world, caller }) => {
    const quizzes = finishedQuizzesOf(world, caller.id);
    const points = pointsOf(world, caller.id);
    // Counts the different Kenyan calendar days with a finished quiz, however many there were on
    // each.
    const days = new Set(quizzes.map(({ at }) => kenyanDay(at)));
    // The quizzes are sorted oldest first, so the last one is the latest. After 3.5 idle days the
    // health is 100 - 35 = 65, and from 9 days on it stays at 10. A member without any quiz counts
    // as idle since time 0 and gets 10 too.
    const idleDays = (world.now() - (quizzes.at(-1)?.at ?? 0)) / DAY;
    // Members without points are left out, except the caller. Only the first ten are sent, so the
    // caller can still be missing from the reply.
    const board = world.state.accounts.accounts
      .filter(({ id }) => mayRank(world, id, caller.id))
      .map(({ id }) => ({ id, points: pointsOf(world, id) }))
      .filter(({ id, points: memberPoints }) => memberPoints > 0 || id === caller.id)
      .sort((a, b) => b.points - a.points);
    // A branch is short at level 1, medium at level 2 and tall from level 3 on. Its growth adds 10
    // for each win and 30 for each badge, up to 100, so 4 wins and 1 badge give 70.
    return {
      success: true,
      tree_data: {
        stage: stageOf(points),
        stage_label: stageLabel(stageOf(points)),
        // The tree wilts if the member doesn't play for some days.
        health: Math.round(Math.max(10, 100 - 10 * Math.min(idleDays, 9))),
        total_growth_points: points,
        days_active: days.size,
        flower_count: earnedBadgesOf(world, caller.id).length,
        fruit_count: Math.floor(winCountIn(quizzes) / WINS_PER_FRUIT),
        branches: skillsOf(world, caller.id).map(({ name, quizzes: skillQuizzes, badgeCount }) => ({
          category_name: name,
          height: ['short', 'medium'][levelOf(skillQuizzes).level - 1] ?? 'tall',
          challenges: skillQuizzes.length,
          badges: badgeCount,
          growth_level: Math.min(100, winCountIn(skillQuizzes) * 10 + badgeCount * 30),
        })),
        leaderboard: board.slice(0, 10).map(({ id, points: memberPoints }, index) => ({
          rank: index + 1,
          name: boardName(world, id),
          stage_label: stageLabel(stageOf(memberPoints)),
          growth_points: memberPoints,
          is_current_user: id === caller.id,
        })),
      },
    };
  }),

  '/api/job-squads': member(({ world }) => ({
    success: true,
    squads: world.state.squads.map(({ others, members, ...squad }) => ({
      ...squad,
      member_count: others + members.length,
    })),
  })),

  '/job-squads/:id/join': member(({ world, caller, pathParams }) => {
    const squad = squadById(world, pathParams.id);
    // Joining twice succeeds but adds the member only once, so the member count stays right.
    if (!squad.members.includes(caller.id)) squad.members.push(caller.id);
    return { success: true };
  }),

  '/api/job-invites': member(({ world, caller }) => ({
    success: true,
    invites: world.state.jobInvites
      .filter(({ userId }) => userId === caller.id)
      .map(({ userId: _, ...invite }) => invite),
  })),

  '/job-invite/:id/respond': member(({ world, caller, pathParams }, params) => {
    const action = choiceParam(params, 'action', ['apply', 'decline']);
    const invite = world.state.jobInvites.find(({ id }) => String(id) === pathParams.id);
    // An unknown invitation and one for somebody else get the same refusal. The check also makes
    // sure that an invitation exists before its state is read.
    if (invite?.userId !== caller.id) throw new Refusal('We could not find that invitation.');
    // The first answer is final. A second one is refused, even if it is the same.
    if (invite.state !== 'pending') throw new Refusal('You have already answered this invitation.');
    invite.state = action === 'apply' ? 'applied' : 'declined';
    const { job_title: job, company } = invite;
    const result = action === 'apply' ? 'You applied' : 'You declined';
    return { success: true, message: `${result}: ${job}, ${company}.` };
  }),

  '/api/share/log': member(() => ({ success: true })),
};

/**
 * The last number is how many members each squad has from the start, before anybody joins here.
 */
const SQUADS: [name: string, description: string, industry: string, others: number][] = [
  ['First job in tech', 'For people looking for a first job with computers.', 'Technology', 14],
  ['Retail starters', 'For shop assistants who want to become managers.', 'Retail', 9],
  ['Nairobi drivers', 'For people who drive for a living in the city.', 'Transport', 22],
];

/**
 * The ids and the receiver are added by the seed below. Two invitations are open and one is
 * already declined, so both states can be seen from the start.
 */
const INVITES: Omit<Invite, 'id' | 'userId'>[] = [
  {
    job_title: 'Shop assistant',
    company: 'Mlima Fresh Market',
    message: 'Your badges caught our eye. Could you start with two days a week?',
    salary: 'KSh 28,000 a month',
    location: 'Westlands, Nairobi',
    state: 'pending',
  },
  {
    job_title: 'Field agent',
    company: 'Savanna Devices',
    message: 'We look for people who explain phones patiently.',
    salary: 'KSh 1,200 a day',
    location: 'Nairobi',
    state: 'pending',
  },
  {
    job_title: 'Data entry clerk',
    company: 'Lakeside Logistics',
    message: '',
    salary: '',
    location: 'Kisumu',
    state: 'declined',
  },
];

export default area({
  // Builds new squads with their own empty member lists, and copies each invitation, so joining or
  // answering doesn't change the constants above. All invitations go to member 11.
  seed: () => ({
    squads: SQUADS.map(([name, description, industry, others], index) => ({
      id: index + 1,
      name,
      description,
      industry,
      others,
      members: [],
    })),
    jobInvites: INVITES.map((invite, index) => ({ ...invite, id: index + 1, userId: 11 })),
  }),
  rpcRoutes,
});
