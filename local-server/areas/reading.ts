/*
 * Answers three pages for reading: tips, industries and stories of members. The texts are
 * constants, and the area adds nothing to the state. Tips get their dates and visits from their
 * position in the list. Stories are filtered by what the viewer may see, and then `storyOf` adds
 * figures from the wallet, quizzes, badges and tasks, so these follow the current state of the
 * world.
 */
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { pageOf } from '@/local-server/kernel/params';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { tierProgress } from '@/utils/creatorTiers';
import { shortDateWithYear } from '@/utils/dates';
import type { Wire } from '@/utils/json';
import { accountById } from './accounts';
import { finishedQuizzesOf } from './careers/finished';
import { movesOf } from './money';
import { maySee } from './people/members';
import { taskersOf } from './studio/taskers';
import { inShillings, purseOf } from './wallet';

/** What members can read besides the news: tips for making quizzes, industries, and stories. */

const TIPS_A_PAGE = 4;

/**
 * Each row holds emoji, category, title and teaser. The order has effects: the first tip is
 * featured, the first three are popular, and the position sets the id, date and visits.
 */
const TIPS = [
  [
    '🎯',
    'Questions',
    'Ask one thing at a time',
    'A question with two answers in it loses half of its players.',
  ],
  [
    '⏱️',
    'Questions',
    'Read it aloud',
    'What takes longer than five seconds to say is too long for a phone.',
  ],
  [
    '🧠',
    'Answers',
    'Make the wrong answers believable',
    'Nobody learns from an answer that is plainly silly.',
  ],
  [
    '📍',
    'Topics',
    'Ask about your own town',
    'Quizzes about a place are shared most by those who live there.',
  ],
  [
    '🎬',
    'Clips',
    'Say the question in the first three seconds',
    'People who hear a question stay for the answer.',
  ],
  [
    '🤝',
    'Audience',
    'Answer your players',
    'A short reply brings most of them back for the next quiz.',
  ],
] as const;

function tipsPage(now: number, params: Wire) {
  // Each later tip is a week older and has 35 fewer visits. The first is 7 days old with 240
  // visits, the sixth 42 days old with 65. The visits stay above zero for up to seven tips.
  const tips = TIPS.map(([emoji, category, title, teaser], index) => ({
    id: index + 1,
    emoji,
    category,
    title,
    teaser,
    read_time: '1 min',
    author: 'Joyce Muthoni',
    date: shortDateWithYear(now - (index + 1) * 7 * DAY),
    visits: 240 - index * 35,
  }));
  // The featured tip is taken out before paging, so it doesn't appear among the rows. The other
  // five fill one page of four and a second page with one.
  const [featured, ...otherTips] = tips;
  const { page, pageCount, rows } = pageOf(params, otherTips, TIPS_A_PAGE);
  // The featured tip is sent on page 1 only. The popular tips come with each page and include the
  // featured one.
  return {
    success: true,
    featured: page === 1 ? featured : undefined,
    tips: rows,
    popular: tips.slice(0, 3),
    page,
    total_pages: pageCount,
  };
}

/**
 * Each row holds code, icon, name, color, description and skills. The reply counts the skills
 * itself, so a skill can be added without changing a number.
 */
const INDUSTRIES = [
  [
    'agriculture',
    '🌾',
    'Agriculture',
    '#12703F',
    'From the seed to the market.',
    ['Crops', 'Livestock', 'Irrigation', 'Selling'],
  ],
  [
    'building',
    '🏗️',
    'Building',
    '#C2410C',
    'Houses, roads and what is in them.',
    ['Masonry', 'Wiring', 'Plumbing'],
  ],
  [
    'trade',
    '🛍️',
    'Trade',
    '#0E4F2D',
    'Buying, selling, and keeping the books.',
    ['Stock', 'Accounts', 'Customers'],
  ],
  [
    'technology',
    '💻',
    'Technology',
    '#1D4ED8',
    'Phones, computers and software.',
    ['Repairs', 'Web pages', 'Data'],
  ],
] as const;

/** Stories by seeded members. Their figures are calculated for each reply. */
const STORIES = [
  {
    userId: 102,
    title: 'From the bus stop to the first win',
    before: 'I played a round of questions whenever the matatu was late.',
    after: 'I play with a plan, and I save what I win.',
    quote: 'Ten minutes a day were enough to learn something.',
  },
  {
    userId: 104,
    title: 'A quiz about our estate',
    before: 'I knew everybody here, and nobody knew that.',
    after: 'My questions about the estate are played every weekend.',
    quote: '',
  },
];

/**
 * Only money in these pots counts as earned in a story.
 */
const EARNING_POTS = ['pool', 'task', 'creator'] as const;

/**
 * `index` is the position among the stories that the viewer may see. If the story of 102 is left
 * out, that of 104 gets id 1 and is featured. Taking `userId` out of the rest keeps it out of the
 * reply.
 */
function storyOf(world: World, { userId, ...story }: (typeof STORIES)[number], index: number) {
  const account = accountById(world, userId);
  // Adds up only incoming amounts, so spending or withdrawing doesn't lower the total: 1000 in and
  // 800 out still counts as 1000 cents earned.
  const cents = EARNING_POTS.flatMap((pot) => movesOf(world, purseOf(userId, pot)))
    .filter(({ amount }) => amount > 0)
    .reduce((sum, { amount }) => sum + amount, 0);
  // Without an account, the name becomes "Member", and the joining time falls back to now, which
  // gives 0 days. Days are rounded down, so 2.9 days count as 2.
  return {
    id: index + 1,
    is_featured: index === 0,
    user_name: account?.name ?? 'Member',
    user_avatar: account?.avatar ?? '',
    current_tier: tierProgress(taskersOf(world, userId)).name,
    days_on_platform: Math.floor((world.now() - (account?.joinedAt ?? world.now())) / DAY),
    ...story,
    total_earned_kes: inShillings(cents),
    quizzes_played: finishedQuizzesOf(world, userId).length,
    badges_earned: world.state.badges.held.filter((one) => one.userId === userId).length,
    tasks_completed: world.state.tasks.activities.filter((one) => one.userId === userId).length,
  };
}

/**
 * In the stories route, the filter has to come before `map`, because the index decides which story
 * is featured.
 */
const rpcRoutes: RpcRoutes = {
  '/api/creator-tips': member(({ world }, params) => tipsPage(world.now(), params)),

  '/api/industries': member(() => ({
    success: true,
    industries: INDUSTRIES.map(([code, icon, name, color, description, skills], index) => ({
      id: index + 1,
      code,
      icon,
      name,
      color,
      description,
      specialization_count: skills.length,
      skill_categories: skills,
    })),
  })),

  '/api/transformation-stories': member(({ world, caller }) => ({
    success: true,
    stories: STORIES.filter(({ userId }) => maySee(world, userId, caller.id)).map((story, index) =>
      storyOf(world, story, index),
    ),
  })),
};

export default area({ rpcRoutes });
