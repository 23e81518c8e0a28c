/*
 * Reads open tasks for the marketplace: the best matches page by page, suggestions while
 * searching, and the whole feed. Each reader takes the rows out of the reply and passes them
 * through a converter that settles the server's alternative field names, so pages see one shape.
 * Cards and feed rows have separate converters because they prefer different names, but share the
 * rules for fees and locks. Nothing is kept between calls.
 */
import { api } from '@/api/backend';
import { flag, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { inOneLine } from '@/utils/html';
import { list, number, record, text, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { feeOf, payOn } from './pay';
import { type Tier, tierCode } from './tiers';

/**
 * Builds a reader for a list of texts. Items that come out empty are dropped, so pages can show
 * the result without checking it.
 */
const texts = (name: string) => (wire: Wire) =>
  list(wire[name])
    .map((item) => text(item))
    .filter(Boolean);

/**
 * Only the exact status "locked" locks a task; a task without a status counts as open. `missingIn`
 * relies on this and ignores the requirements of a task that isn't locked.
 */
export const isLocked = ({ gate_status }: Wire): boolean => gate_status === 'locked';

/** Returns what the member still needs before they can apply. */
export const missingIn = (wire: Wire): string[] =>
  isLocked(wire) ? texts('gate_missing')(wire) : [];

/** A task as the marketplace's cards show it. */
const toTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  summary: (wire) => inOneLine(textFrom(['summary', 'description'])(wire)),
  domain: textFrom(['domain', 'category', 'platform']),
  // `gate_tier` is used only when `tier` gives no text. The label below prefers them the other way
  // round, so the two can differ.
  tier: (wire) => tierCode(text(wire.tier) || text(wire.gate_tier)),
  /** The tier as the card shows it. */
  tierLabel: textFrom(['gate_tier', 'tier_label']),
  pay: payOn.findCard,
  payType: textFrom('pay_type'),
  entryUsd: numberOr('entry_cost', 0),
  entryDiamonds: feeOf,
  /** 0 or less means no limit. */
  spots: numberFrom(['spots_left', 'task_spots']),
  // A deadline of 0 days counts as none, so the text in `closes` is shown instead.
  closes: ({ deadline_days: days, closes }) =>
    days ? pluralize(number(days), 'day') : text(closes),
  applicationCount: numberOr(['application_count', 'applied_count', 'applied'], 0),
  format: textFrom('work_format', 'task'),
  location: textFrom('work_location', 'remote'),
  matched: flag('matched'),
  matchReasons: texts('match_reasons'),
  tags: texts('tags'),
  isHot: flag('is_hot'),
  isUniversal: flag('is_universal'),
  isLocked,
  missing: missingIn,
  saved: flag('saved'),
});

export type Task = ReturnType<typeof toTask>;

/** A task as the find-work list shows it. */
const toFeedTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  category: textFrom('category'),
  description: (wire) => inOneLine(text(wire.description)),
  pay: payOn.feed,
  entryDiamonds: feeOf,
  // Absent labels become "" and are filtered out. A turnaround of "48 hours" gives "48 hours to
  // deliver".
  labels: (wire) =>
    [
      text(wire.gate_tier_label),
      text(wire.badge_required_label),
      wire.task_turnaround ? `${text(wire.task_turnaround)} to deliver` : '',
    ].filter(Boolean),
  /** Less than 0 means no limit. */
  spots: numberFrom(['spots_remaining', 'task_spots']),
  applicationCount: numberOr('application_count', 0),
  missing: missingIn,
  saved: flag('saved'),
});

export type FeedTask = ReturnType<typeof toFeedTask>;

interface TaskFeed {
  tasks: FeedTask[];
  /** How many open tasks each tier has. `key` is the filter for the tier. */
  tiers: { key: string; count: number }[];
  total: number;
}

/**
 * Drops tiers without open tasks and sorts the rest by key, so the server's order doesn't matter:
 * { L2: 3, L0: 5, L1: 0 } gives L0 with 5, then L2 with 3.
 */
function tiersIn(data: unknown): TaskFeed['tiers'] {
  return Object.entries(record(data))
    .map(([key, value]) => ({ key, count: number(value) }))
    .filter((tier) => tier.count > 0)
    .sort((a, b) => a.key.localeCompare(b.key));
}

interface TaskMatches {
  tasks: Task[];
  /** The server doesn't know the member's skills yet. */
  isColdStart: boolean;
  pageCount: number;
  total: number;
}

const toTaskSuggestion = recordOf({
  type: textFrom('type'),
  id: numberFrom('id'),
  name: textFrom('name'),
  skill: textFrom('skill'),
  payout: numberFrom('payout'),
});

export type TaskSuggestion = ReturnType<typeof toTaskSuggestion>;

/** Returns open tasks, those that suit the member best first. */
export async function readMatches(
  search: string,
  page: number,
  tier: Tier | '',
): Promise<TaskMatches> {
  const params = { search, page, tier: tier || undefined };
  const reply = record(await api.read('/api/tasks/best-matches', params));
  const tasks = rowsIn(reply, 'tasks').map(toTask);
  // A page count of 0 or none becomes 1. Without a total, the number of rows on this page stands
  // in, which may be lower than the real total.
  return {
    tasks,
    isColdStart: reply.match_mode === 'cold_start',
    pageCount: number(reply.pages) || 1,
    total: number(reply.total) || tasks.length,
  };
}

export async function suggestTasks(query: string): Promise<TaskSuggestion[]> {
  const reply = await api.read('/api/tasks/search-suggest', { q: query });
  return rowsIn(record(reply), 'suggestions').map(toTaskSuggestion);
}

/** Returns all open tasks. */
export async function readFeed(tier: string, search: string): Promise<TaskFeed> {
  const reply = await api.getTasks(tier || undefined, undefined, search || undefined);
  const tasks = rowsIn(reply, 'tasks').map(toFeedTask);
  const { tier_counts, total } = record(reply);
  // The total can exceed the rows received: one task sent with a total of 12 gives 12, while a
  // bare list of one task gives 1.
  return { tasks, tiers: tiersIn(tier_counts), total: number(total, tasks.length) };
}
