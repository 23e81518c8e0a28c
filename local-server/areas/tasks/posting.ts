/*
 * Lets a member post a paid task and close it again, through two routes wrapped in taskMember.
 * Creating checks the tier, amount and number of spots, fills the remaining fields from
 * TASK_DEFAULTS and fixed values, and hands the finished task to postTask. Cancelling finds the
 * task by its id and compares its employer with the caller before closeTask runs.
 */
import { usd } from '@/local-server/areas/wallet';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, numberParam, requiredText } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { taskMember } from './calls';
import { taskById } from './funds';
import { closeTask, postTask } from './life';
import { TASK_DEFAULTS, TIERS, type Tier } from './state';

export const postingRoutes: RpcRoutes = {
  '/api/tasks/create': taskMember(({ world, caller }, params) => {
    const tier = choiceParam(params, 'gate_tier', Object.keys(TIERS) as Tier[]);
    // The amount arrives in dollars and is kept in whole cents. Rounding is needed because 1.15 *
    // 100 gives 114.99999999999999 in floating point, which becomes 115 here. A missing amount
    // counts as 0 and then meets the tier's limits below.
    const cents = Math.round((numberParam(params, 'per_activity_amount') ?? 0) * 100);
    const spots = idParam(params, 'funded_count');
    const { least, most } = TIERS[tier];
    if (cents < least || cents > most)
      throw new Refusal(`Choose an amount from ${usd(least)} to ${usd(most)}.`);
    if (spots < 1 || spots > 1_000) throw new Refusal('A task can have 1 to 1,000 workers.');
    const description = requiredText(params, 'description', MAX_LENGTHS.task);
    const task = postTask(world, {
      ...TASK_DEFAULTS,
      id: newId(world),
      employerId: caller.id,
      tier,
      name: requiredText(params, 'name', MAX_LENGTHS.title),
      summary: '',
      description,
      steps: [],
      skills: [],
      category: '',
      platform: '',
      cents,
      spots,
      hours: 72,
      postedAt: world.now(),
      closesAt: world.now() + 30 * DAY,
    });
    return { success: true, task_id: task.id };
  }),

  '/api/tasks/cancel': taskMember(({ world, caller }, params) => {
    const task = taskById(world, idParam(params, 'task_id'));
    if (task.employerId !== caller.id)
      throw new Refusal('Only the person who posted this task can close it.');
    // Workers are told only once, even if the employer repeats this after a lost reply.
    if (!task.closed) closeTask(world, task);
    return { success: true };
  }),
};
