/*
 * Loads the task catalogue, optionally narrowed by tier and search text, and maps each row of the
 * reply to a CatalogueTask. It keeps no state of its own: the caller passes in its last result,
 * and the shape of the reply decides how much of that is carried over.
 */
import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom, toCounts } from '@/api/fields';
import { inOneLine } from '@/utils/html';
import { list, number, record, text } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { payOn } from './tasks/pay';
import { type Tier, tierCode } from './tasks/tiers';

const toCatalogueTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  description: ({ description }) => inOneLine(text(description)),
  // A gate_tier that tierCode can't place counts as L0, so each task has a tier.
  tier: ({ gate_tier }): Tier => tierCode(text(gate_tier)) ?? 'L0',
  category: textFrom('category_name'),
  isHot: flag('is_hot'),
  isUniversal: flag('is_universal'),
  /** In US dollars. */
  pay: payOn.catalogue,
  payType: textFrom('pay_type', 'per_completion'),
  /** 0 or less means no limit. */
  spots: numberFrom('task_spots'),
  location: textFrom('work_location', 'remote'),
});

export type CatalogueTask = ReturnType<typeof toCatalogueTask>;

export interface TaskCatalogue {
  tasks: CatalogueTask[];
  total: number;
  counts: Readonly<Record<string, number>>;
}

/** Returns all open tasks. What the reply doesn't contain is taken from `previous`. */
export async function readTaskCatalogue(
  tier: string,
  search: string,
  previous: TaskCatalogue = { tasks: [], total: 0, counts: {} },
): Promise<TaskCatalogue> {
  const reply: unknown = await api.getTasks(undefined, tier || undefined, search || undefined);
  const toTasks = (data: unknown) => list(data).map((task) => toCatalogueTask(record(task)));
  // A bare list brings no total or counts, so both stay as they were in previous.
  if (Array.isArray(reply)) return { ...previous, tasks: toTasks(reply) };
  const { tasks, total, tier_counts: counts } = requireReply(record(reply));
  // Without a task list the caller gets the same previous object back, even if the reply has a
  // total or counts.
  if (!Array.isArray(tasks)) return previous;
  return {
    tasks: toTasks(tasks),
    total: number(total) || previous.total,
    counts: counts ? toCounts(counts) : previous.counts,
  };
}
