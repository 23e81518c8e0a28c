/*
 * Holds the fixed, grouped list of older pages that the directory screen displays, counts and
 * searches. Each group supplies a heading, a short description and its rows, and each row pairs a
 * route key with the words shown for it. Array order is display order for groups and rows alike.
 * Adding a page means adding one row here, since the screen derives its page count from the same
 * data.
 */
import type { RouteKey } from '@/utils/routes';

/**
 * One page in the list. It carries no route parameters, and the screen navigates with the key
 * alone, so a page opened from here has to cope without an id or other input.
 */
interface DirectoryRow {
  /**
   * Typed as RouteKey, so a misspelt or removed route fails type checking instead of failing when
   * pressed. It is also the React key of the row, which means it must not repeat within a group,
   * and it is one of the two texts the search looks at.
   */
  key: RouteKey;
  /**
   * The words shown on the row, which need not resemble the key: 'community-tasks' appears as
   * "Errands" and 'spills' as "Anonymous questions". Changing a label alters what members see and
   * can search for, but not where the row leads.
   */
  label: string;
}

/**
 * A headed section of the list. The search callback receives rows only, so it supplies no words
 * from the title or blurb for matching.
 */
interface DirectoryGroup {
  /**
   * Serves as the React key of the section as well as its heading, so two groups must not share a
   * title. It is written in ordinary case here because the heading style turns it into capitals.
   */
  title: string;
  /**
   * One line of small print between the heading and the rows. It is required, so a new group needs
   * a description to pass type checking.
   */
  blurb: string;
  /**
   * Read-only, like the outer array, because the list is shared by everyone who imports it. A
   * filter has to build new arrays, and trying to push to or sort this one is a type error.
   */
  rows: readonly DirectoryRow[];
}

/** The older pages that neither the tabs nor the drawer offer. */
export const DIRECTORY: readonly DirectoryGroup[] = [
  {
    title: 'Tasks and work',
    blurb: 'The earning side that predates the discount loop.',
    rows: [
      { key: 'daily-tasks', label: 'Daily tasks' },
      { key: 'top-taskers', label: 'Top taskers' },
      { key: 'workspace', label: 'Workspace' },
      { key: 'jobs', label: 'Jobs and careers' },
      { key: 'prep-packs', label: 'Prep packs' },
      { key: 'career-tree', label: 'Career tree' },
      { key: 'tier-ladder', label: 'Tier ladder' },
      { key: 'match-requests', label: 'Match requests' },
      { key: 'community-tasks', label: 'Errands' },
    ],
  },
  {
    title: 'Quizzes and play',
    blurb: 'Quiz modes beyond the daily quiz.',
    rows: [
      { key: 'ai-quiz', label: 'AI quiz' },
      { key: 'create-quiz', label: 'Create a quiz' },
      { key: 'quiz-replay', label: 'Quiz replay' },
      { key: 'friend-quiz-mine', label: 'My friend quizzes' },
      { key: 'battle-play', label: 'Battle' },
      { key: 'squad-battles', label: 'Squad battles' },
      { key: 'spectate', label: 'Spectate' },
      { key: 'leagues', label: 'Leagues' },
      { key: 'create-pool', label: 'Create a pool' },
      { key: 'create-tournament', label: 'Create a tournament' },
      { key: 'weekly-challenge', label: 'Weekly challenge' },
      { key: 'flash-challenges', label: 'Flash challenges' },
      { key: 'study-rooms', label: 'Study rooms' },
      { key: 'host-leaderboard', label: 'Host leaderboard' },
    ],
  },
  {
    title: 'Diamonds and money',
    blurb: 'The older coin economy. Your diamonds now live in My diamonds.',
    rows: [
      { key: 'coin-history', label: 'Coin history' },
      { key: 'ewallet', label: 'E-wallet' },
      { key: 'buy-credits', label: 'Buy credits' },
      { key: 'credit-packages', label: 'Credit packages' },
      { key: 'billing', label: 'Billing' },
      { key: 'what-is-promo', label: 'What is promo' },
      { key: 'silver-bonus', label: 'Silver bonus' },
      { key: 'powerups', label: 'Power-ups' },
      { key: 'gift-shop', label: 'Gift shop' },
      { key: 'prizes', label: 'Prizes' },
      { key: 'raffle', label: 'Raffle' },
      { key: 'season-battlepass', label: 'Season battle pass' },
      { key: 'refer-earn', label: 'Refer and earn' },
      { key: 'economy-raffle', label: 'Economy raffle' },
    ],
  },
  {
    title: 'Blog and community',
    blurb: 'The feed, discussions and everything social.',
    rows: [
      { key: 'feed', label: 'Feed' },
      { key: 'news', label: 'News' },
      { key: 'discussions', label: 'Discussions' },
      { key: 'proof-wall', label: 'Proof wall' },
      { key: 'friends', label: 'Friends' },
      { key: 'messages', label: 'Messages' },
      { key: 'events', label: 'Events' },
      { key: 'surveys', label: 'Surveys' },
      { key: 'transformation-stories', label: 'Transformation stories' },
      { key: 'dares', label: 'Dares' },
      { key: 'polls', label: 'Polls' },
      { key: 'spills', label: 'Anonymous questions' },
    ],
  },
  {
    title: 'Creator studio',
    blurb: 'Recording, clips and creator contests.',
    rows: [
      { key: 'studio-challenges', label: 'Studio challenges' },
      { key: 'studio-contests', label: 'Studio contests' },
      { key: 'studio-profile', label: 'Studio profile' },
      { key: 'studio-perf-test', label: 'Studio performance test' },
      { key: 'creator-tips', label: 'Creator tips' },
      { key: 'recap-video', label: 'Recap video' },
    ],
  },
  {
    title: 'Hiring and employer',
    blurb: 'Only useful on an account with an employer role.',
    rows: [
      { key: 'employer-my-postings', label: 'My postings' },
      { key: 'employer-analytics', label: 'Employer analytics' },
      { key: 'employer-billing', label: 'Employer billing' },
      { key: 'employer-match', label: 'Employer match' },
      { key: 'talent-search', label: 'Talent search' },
      { key: 'anonymous-talent', label: 'Anonymous talent' },
      { key: 'candidate-profile', label: 'Candidate profile' },
      { key: 'hiring-challenge', label: 'Hiring challenge' },
      { key: 'create-assessment', label: 'Create assessment' },
      { key: 'assessment-invite', label: 'Assessment invite' },
      { key: 'assessment-results', label: 'Assessment results' },
      { key: 'place-bid', label: 'Place a bid' },
      { key: 'bid-submitted', label: 'Bid submitted' },
      { key: 'under-review', label: 'Under review' },
      { key: 'approved-paid', label: 'Approved and paid' },
    ],
  },
  {
    title: 'Account, help and the rest',
    blurb: 'Verification, support, legal and one-off states.',
    rows: [
      { key: 'verification', label: 'Verification' },
      { key: 'support-tickets', label: 'Support tickets' },
      { key: 'contact', label: 'Contact' },
      { key: 'terms-and-conditions', label: 'Terms and conditions' },
      { key: 'cookie-policy', label: 'Cookie policy' },
      { key: 'learn', label: 'Learn' },
      { key: 'badge-earned', label: 'Badge earned' },
      { key: 'welcome-back', label: 'Welcome back' },
      { key: 'agent-starter-pack', label: 'Agent starter pack' },
      { key: 'industries', label: 'Industries' },
      { key: 'marketing', label: 'Marketing' },
      { key: 'marketing-home', label: 'Marketing home' },
      { key: 'vs-aviator', label: 'Versus aviator' },
      { key: 'vs-betting', label: 'Versus betting' },
    ],
  },
];
