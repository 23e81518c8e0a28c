import { toServerTime } from '../../../utils/time';
import { area } from '../../kernel/area';
import { DAY } from '../../kernel/days';
import { choiceParam, textParam } from '../../kernel/params';
import { member, Refusal, type RpcRoutes } from '../../kernel/routes';
import { codeFor } from '../../kernel/secrets';
import type { World } from '../../kernel/world';
import { accountById } from '../accounts';
import { earnedBy } from '../badges';
import { nameOf } from '../chat/conversations';
import { mayRank } from '../people/members';

interface Squad {
  id: number;
  name: string;
  description: string;
  industry: string;
  /** Members beyond those of this server. */
  others: number;
  members: number[];
}

interface Invite {
  id: number;
  userId: number;
  job_title: string;
  company: string;
  message: string;
  salary: string;
  location: string;
  state: 'pending' | 'applied' | 'declined';
}

declare module '../../kernel/world' {
  interface State {
    squads: Squad[];
    jobInvites: Invite[];
  }
}

/** A round counts as won from this share of right answers on. */
const WON = 0.6;

interface Skill {
  /** Names the category in links. */
  code: string;
  name: string;
  attempts: number;
  wins: number;
  badges: number;
  /** When the latest badge was earned. */
  provedAt?: number;
}

/** What a member has played and proved, by category. */
function skillsOf(world: World, userId: number): Skill[] {
  const skills = new Map<string, Skill>();
  const at = (name: string) => {
    const code = name.toLowerCase().replace(/\W+/g, '-');
    const skill = skills.get(name) ?? { code, name, attempts: 0, wins: 0, badges: 0 };
    skills.set(name, skill);
    return skill;
  };
  for (const { quizId, orders, result, userId: by } of world.state.quizzes.attempts) {
    const quiz = world.state.quizzes.list.find(({ id }) => id === quizId);
    if (by !== userId || !result || !quiz) continue;
    const skill = at(quiz.category);
    skill.attempts += 1;
    if (result.correct >= orders.length * WON) skill.wins += 1;
  }
  for (const { userId: by, badgeId, result } of world.state.badges.assessments) {
    const badge = earnedBy(world, userId).find(({ id }) => id === badgeId);
    if (by !== userId || !result?.passed || !badge) continue;
    const skill = at(badge.category);
    skill.attempts += 1;
    skill.wins += 1;
    skill.badges += 1;
    skill.provedAt = Math.max(skill.provedAt ?? 0, badge.at);
  }
  return [...skills.values()];
}

const certificateId = (userId: number, { code }: Skill) => `SK-${codeFor(`${userId} ${code}`, 8)}`;

/** What the id on a skill certificate stands for. */
export function proved(world: World, id: string | undefined) {
  for (const { id: userId } of world.state.accounts.accounts) {
    const skill = skillsOf(world, userId).find((one) => certificateId(userId, one) === id);
    if (skill?.provedAt) return { userId, title: skill.name, at: skill.provedAt };
  }
  return undefined;
}

const rate = ({ attempts, wins }: { attempts: number; wins: number }): number =>
  attempts ? Math.round((wins / attempts) * 100) : 0;

function totalsOf(world: World, userId: number) {
  const skills = skillsOf(world, userId);
  const sum = (of: (skill: Skill) => number) => skills.reduce((all, skill) => all + of(skill), 0);
  const totals = { attempts: sum((one) => one.attempts), wins: sum((one) => one.wins) };
  return { skills, ...totals, rate: rate(totals), badges: earnedBy(world, userId).length };
}

const LABELS = ['Newcomer', 'Learner', 'Skilled', 'Expert'];
const PER_LEVEL = 3;

const levelOf = (wins: number): number => Math.min(LABELS.length - 1, Math.floor(wins / PER_LEVEL));

const STAGES = ['seed', 'sprout', 'sapling', 'young_tree', 'mature_tree', 'full_tree'] as const;
const PER_STAGE = 120;

const pointsOf = (world: World, userId: number): number => {
  const { attempts, wins, badges } = totalsOf(world, userId);
  return 5 * attempts + 10 * wins + 50 * badges;
};

const stageOf = (points: number) =>
  STAGES[Math.min(STAGES.length - 1, Math.floor(points / PER_STAGE))] ?? 'seed';

const inWords = (stage: string): string =>
  stage.replace(/(^|_)(\w)/g, (_, gap, letter) => (gap ? ' ' : '') + letter.toUpperCase());

function squadById(world: World, id: string | undefined): Squad {
  const squad = world.state.squads.find((known) => String(known.id) === id);
  if (!squad) throw new Refusal('We could not find that squad.');
  return squad;
}

const routes: RpcRoutes = {
  '/api/skill-passport': member(({ world, caller }) => {
    const { skills, attempts, wins, badges } = totalsOf(world, caller.id);
    return {
      success: true,
      skills: skills.map((skill) => ({
        category_id: skill.code,
        name: skill.name,
        label: LABELS[levelOf(skill.wins)],
        attempts: skill.attempts,
        win_rate: rate(skill),
        badge_count: skill.badges,
        progress: Math.round(((skill.wins % PER_LEVEL) / PER_LEVEL) * 100),
      })),
      total_badges: badges,
      total_attempts: attempts,
      total_wins: wins,
    };
  }),

  '/api/skill-certificate': member(({ world, caller }, params) => {
    const code = textParam(params, 'category_code');
    const skill = skillsOf(world, caller.id).find((known) => known.code === code);
    if (!skill?.provedAt) throw new Refusal('Earn a badge in this category first.');
    return {
      success: true,
      user_name: nameOf(world, caller.id),
      achievement: skill.name,
      date_issued: toServerTime(skill.provedAt).slice(0, 10),
      cert_id: certificateId(caller.id, skill),
      total_attempts: skill.attempts,
      win_rate: rate(skill),
      badge_count: skill.badges,
    };
  }),

  '/api/resume': member(({ world, caller }) => {
    const { attempts, wins, rate: winRate, badges } = totalsOf(world, caller.id);
    const level = levelOf(wins);
    return {
      success: true,
      user: {
        name: nameOf(world, caller.id),
        email: accountById(world, caller.id)?.email ?? '',
        level_code: `L${level}`,
        level_name: LABELS[level],
      },
      stats: { challenges: attempts, wins, win_rate: winRate, badge_count: badges },
      badges: earnedBy(world, caller.id).map(({ name, category, level: of }) => ({
        name,
        category,
        level: of,
      })),
    };
  }),

  '/api/career-tree': member(({ world, caller }) => {
    const { skills, badges, wins } = totalsOf(world, caller.id);
    const points = pointsOf(world, caller.id);
    const rounds = world.state.quizzes.attempts.filter(({ userId }) => userId === caller.id);
    const days = new Set(rounds.map(({ at }) => Math.floor(at / DAY)));
    const idle = (world.now() - Math.max(0, ...rounds.map(({ at }) => at))) / DAY;
    const players = new Set([
      caller.id,
      ...world.state.quizzes.attempts.map(({ userId }) => userId),
    ]);
    const board = [...players]
      .filter((id) => mayRank(world, id, caller.id))
      .map((id) => ({ id, points: pointsOf(world, id) }))
      .sort((a, b) => b.points - a.points);
    return {
      success: true,
      tree_data: {
        stage: stageOf(points),
        stage_label: inWords(stageOf(points)),
        // A tree that nobody waters wilts.
        health: Math.round(Math.max(10, 100 - 10 * Math.min(idle, 9))),
        total_growth_points: points,
        days_active: days.size,
        flower_count: badges,
        fruit_count: Math.floor(wins / PER_LEVEL),
        branches: skills.map((skill) => ({
          category_name: skill.name,
          height: ['short', 'medium', 'tall', 'tall'][levelOf(skill.wins)],
          challenges: skill.attempts,
          badges: skill.badges,
          growth_level: Math.min(100, skill.wins * 10 + skill.badges * 30),
        })),
        leaderboard: board.slice(0, 10).map(({ id, points: grown }, place) => ({
          rank: place + 1,
          name: nameOf(world, id),
          stage_label: inWords(stageOf(grown)),
          growth_points: grown,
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

  '/job-squads/:id/join': member(({ world, caller, path }) => {
    const squad = squadById(world, path.id);
    if (squad.members.includes(caller.id)) throw new Refusal('You are in this squad already.');
    squad.members.push(caller.id);
    return { success: true };
  }),

  '/api/job-invites': member(({ world, caller }) => ({
    success: true,
    invites: world.state.jobInvites
      .filter(({ userId }) => userId === caller.id)
      .map(({ userId: _, ...invite }) => invite),
  })),

  '/job-invite/:id/respond': member(({ world, caller, path }, params) => {
    const action = choiceParam(params, 'action', ['apply', 'decline']);
    const invite = world.state.jobInvites.find(({ id }) => String(id) === path.id);
    if (invite?.userId !== caller.id) throw new Refusal('We could not find that invite.');
    if (invite.state !== 'pending') throw new Refusal('You have answered this invite already.');
    invite.state = action === 'apply' ? 'applied' : 'declined';
    const { job_title: job, company } = invite;
    const done = action === 'apply' ? 'You applied' : 'You declined';
    return { success: true, message: `${done}: ${job}, ${company}.` };
  }),

  '/api/share/log': member(() => ({ success: true })),
};

const SQUADS: [name: string, description: string, industry: string, others: number][] = [
  ['First job in tech', 'For whoever looks for a first job with computers.', 'Technology', 14],
  ['Retail starters', 'For shop assistants who want to become managers.', 'Retail', 9],
  ['Nairobi drivers', 'For whoever drives for a living in the city.', 'Transport', 22],
];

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
  seed: () => ({
    squads: SQUADS.map(([name, description, industry, others], at) => ({
      id: at + 1,
      name,
      description,
      industry,
      others,
      members: [],
    })),
    jobInvites: INVITES.map((invite, at) => ({ ...invite, id: at + 1, userId: 11 })),
  }),
  routes,
});
