/*
 * Loads the five parts of a home page at the same time and converts each reply into typed records.
 * A part that fails becomes `undefined`, and `readOlderHome` then takes that part from the
 * previous result, so one failed request neither rejects the whole load nor empties the rest. This
 * works only if the caller passes in the result of the last load.
 */
import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { number, record, records, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { type Dashboard, readDashboard } from './dashboard';
import { feeOf, payOn } from './tasks/pay';
import { tierCode } from './tasks/tiers';
import { rowsOf } from './unwrap';

const toCompleteness = recordOf({
  percent: numberFrom('percent'),
  done: numberFrom('done'),
  total: numberFrom('total', 7),
  hasName: flag('has_name'),
  hasEmail: flag('has_email'),
  hasGender: flag('has_gender'),
  hasSocials: flag('has_socials'),
  hasUniversity: flag('has_university'),
  hasReferral: flag('has_referral'),
});

export type Completeness = ReturnType<typeof toCompleteness>;

const toArticle = recordOf({
  id: numberFrom('id'),
  category: textFrom('category', 'Update'),
  date: textFrom('date'),
  title: textFrom('title'),
  text: textFrom(['teaser', 'description']),
});

const toOpenTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  // The template makes a string of whatever was sent, so a missing tier reaches `tierCode` as
  // "undefined". If that returns no code, the task counts as L0.
  tier: ({ gate_tier }) => tierCode(`${gate_tier}`) ?? 'L0',
  category: textFrom('category'),
  location: textFrom('work_location'),
  /** In US dollars. */
  pay: payOn.home,
  /** In diamonds. */
  entryDiamonds: feeOf,
});

export type OpenTask = ReturnType<typeof toOpenTask>;

const toLeader = recordOf({
  name: textFrom('name'),
  rank: numberFrom('rank'),
  winRate: numberFrom('win_rate'),
  score: numberFrom('score'),
});

/** Each part is `undefined` until it is loaded. */
export interface OlderHome {
  dashboard?: Dashboard;
  completeness?: Completeness;
  news?: ReturnType<typeof toArticle>[];
  openTasks?: { tasks: OpenTask[]; total: number };
  leaders?: ReturnType<typeof toLeader>[];
}

/** Some servers send only the list, without a total. */
async function readOpenTasks(): Promise<OlderHome['openTasks']> {
  const reply = await api.getTasks();
  // Keep the full list until the total is known: 9 rows without a total give 4 tasks and a total
  // of 9, not 4.
  const tasks = rowsOf(reply, 'tasks');
  return {
    tasks: tasks.slice(0, 4).map(toOpenTask),
    total: number(record(reply).total, tasks.length),
  };
}

/**
 * Takes the first five rows as they were sent; nothing is sorted here, so the order is up to the
 * server.
 */
const readLeaders = async (): Promise<OlderHome['leaders']> =>
  rowsOf(await api.getLeaderboard(), 'leaderboard', 'leaders')
    .slice(0, 5)
    .map(toLeader);

/** Loads all parts of the page. If a part can't be loaded, its earlier state is kept. */
export async function readOlderHome(previous: OlderHome = {}): Promise<OlderHome> {
  // The check of the reply and the conversion both run inside the chain, so an error in either
  // ends in the same `undefined` as a failed request.
  const readPart = async <T>(call: Promise<Wire | null>, read: (reply: Wire) => T) =>
    call.then((reply) => read(requireReply(reply))).catch(() => undefined);
  // Each promise has its own `catch`. Without it, a single failure would reject `Promise.all` and
  // the parts that did load would be lost.
  const [dashboard, completeness, news, openTasks, leaders] = await Promise.all([
    readDashboard().catch(() => undefined),
    readPart(api.getProfileCompleteness(), toCompleteness),
    readPart(api.getNews(), ({ articles }) => records(articles).slice(0, 3).map(toArticle)),
    readOpenTasks().catch(() => undefined),
    readLeaders().catch(() => undefined),
  ]);
  // Only a failed part falls back. An empty list isn't nullish, so it replaces the earlier one.
  return {
    dashboard: dashboard ?? previous.dashboard,
    completeness: completeness ?? previous.completeness,
    news: news ?? previous.news,
    openTasks: openTasks ?? previous.openTasks,
    leaders: leaders ?? previous.leaders,
  };
}
