/*
 * Lets members browse, search and save tasks. The list, the best matches and the suggestions all
 * start from offeredTasks, which keeps tasks that still accept applicants and that this member may
 * see, and then narrow or rank them in their own way. Replies are built for the caller, since
 * locks and matches differ between members. Only the save route changes state.
 */
import { idParam, numberParam, pageOf, pathId, textParam } from '@/local-server/kernel/params';
import { anyone, type MemberCall, member, type RpcRoutes } from '@/local-server/kernel/routes';
import { taskMember } from './calls';
import { isOffered, taskById } from './funds';
import { isShown, shownTask } from './life';
import { detailReply, employerReply, skillsOf, taskersReply, taskReply } from './reply';
import { type Task, TIERS } from './state';

/**
 * The position in this list becomes the id of a category, starting at 1, so inserting or moving a
 * name changes the ids after it. Add new names at the end.
 */
export const CATEGORIES = [
  'Virtual Assistant',
  'Social Media',
  'Data Entry',
  'Content Writing',
  'Transcription',
  'Customer Support',
  'Graphic Design',
  'Research',
  'Email Marketing',
  'SEO',
  'Video Editing',
  'Photography',
  'Translation',
  'Web Development',
  'Bookkeeping',
  'Tutoring',
  'Deliveries',
  'Event Support',
  'Market Surveys',
  'App Testing',
];

const PAGE_SIZE = 6;

/** Returns whether a search finds this task. */
const isMatch = (task: Task, query: string): boolean =>
  [task.name, task.summary, task.category, task.platform, task.location, ...task.skills]
    .join('\n')
    .toLowerCase()
    .includes(query.toLowerCase());

/**
 * New tasks are pushed to the end of the stored list, so reversing puts them first. The filters
 * have already made a copy, which keeps the stored list in order. An empty query matches every
 * task.
 */
const offeredTasks = ({ world, caller }: MemberCall, query: string): Task[] =>
  world.state.tasks.list
    .filter((task) => isOffered(world, task) && isShown(world, caller.id, task))
    .filter((task) => isMatch(task, query))
    .reverse();

export const findingRoutes: RpcRoutes = {
  '/api/tasks/categories': anyone(() => ({
    success: true,
    categories: CATEGORIES.map((name, index) => ({ id: index + 1, name })),
  })),

  '/api/tasks/list': taskMember((call, params) => {
    const { world, caller } = call;
    // The tier may come under either name. "tier" wins, and "gate_tier" is only read if it is
    // empty.
    const tier = textParam(params, 'tier', 20) || textParam(params, 'gate_tier', 20);
    const category = textParam(params, 'category', 60);
    const tasks = offeredTasks(call, textParam(params, 'search', 200)).filter(
      (task) => !category || task.category === category,
    );
    // Counted before the tier filter, so choosing one tier doesn't set the others to 0. With 3
    // tasks in L1 and 2 in L2, asking for L1 returns a total of 3 but still counts 2 for L2.
    const tierCounts = Object.keys(TIERS).map((key) => [
      key,
      tasks.filter((task) => task.tier === key).length,
    ]);
    const tierTasks = tasks.filter((task) => !tier || task.tier === tier);
    return {
      success: true,
      tasks: tierTasks.map((task) => ({
        ...taskReply(world, caller.id, task),
        category_name: task.category,
      })),
      tier_counts: Object.fromEntries(tierCounts),
      total: tierTasks.length,
    };
  }),

  '/api/tasks/best-matches': taskMember((call, params) => {
    const { world, caller } = call;
    const tier = textParam(params, 'tier', 20);
    const skills = skillsOf(world, caller.id, CATEGORIES);
    const tasks = offeredTasks(call, textParam(params, 'search', 200))
      .filter((task) => !tier || task.tier === tier)
      .map((task) => taskReply(world, caller.id, task, skills));
    // A match outweighs a lock: matched tasks score 2, or 1 if locked, and the others 0, or -1 if
    // locked. The sort is stable, so tasks with equal scores stay latest first.
    const scoreOf = (task: (typeof tasks)[number]) =>
      Number(task.matched) * 2 - Number(task.gate_status === 'locked');
    const { rows, pageCount } = pageOf(
      params,
      tasks.sort((a, b) => scoreOf(b) - scoreOf(a)),
      PAGE_SIZE,
    );
    // The total covers all pages, not just the rows returned here.
    return {
      success: true,
      tasks: rows,
      match_mode: skills.length > 0 ? 'skills' : 'cold_start',
      pages: pageCount,
      total: tasks.length,
    };
  }),

  '/api/tasks/search-suggest': taskMember((call, params) => {
    const query = textParam(params, 'q', 200).toLowerCase();
    // Fetched without a query, because each kind of suggestion below compares the text with its
    // own field only. A match in the summary, for example, would otherwise bring in unrelated
    // names.
    const openTasks = offeredTasks(call, '');
    // Duplicates are removed before the cut to two, so one common category can't fill both places.
    // Together with at most four tasks, a reply has no more than eight suggestions.
    const suggest = (type: string, names: string[]) =>
      [...new Set(names)]
        .filter((name) => name.toLowerCase().includes(query))
        .slice(0, 2)
        .map((name) => ({ type, name }));
    return {
      success: true,
      suggestions: [
        ...suggest(
          'skill',
          openTasks.map((task) => task.category),
        ),
        ...suggest(
          'task_type',
          openTasks.map((task) => task.platform),
        ),
        ...openTasks
          .filter((task) => task.name.toLowerCase().includes(query))
          .slice(0, 4)
          .map(({ id, name, category, cents }) => {
            return { type: 'task', id, name, skill: category, payout: cents / 100 };
          }),
      ],
    };
  }),

  '/api/tasks/detail': taskMember((call, params) =>
    detailReply(call.world, call.caller.id, shownTask(call, idParam(params, 'task_id'))),
  ),

  '/tasks/swipe-save/:id': member(({ world, caller, pathParams }) => {
    const { tasks } = world.state;
    // Throws for an unknown id before anything is changed, so no entry is saved for a task that
    // doesn't exist.
    const task = taskById(world, pathId(pathParams));
    const isThisTask = (entry: { userId: number; taskId: number }) =>
      entry.userId === caller.id && entry.taskId === task.id;
    // Read before the change, because the reply returns the opposite as the new state. Calling the
    // route twice restores the first state.
    const isSaved = tasks.saved.some(isThisTask);
    if (isSaved) tasks.saved = tasks.saved.filter((one) => !isThisTask(one));
    else tasks.saved.push({ userId: caller.id, taskId: task.id });
    return { success: true, saved: !isSaved };
  }),

  '/api/tasks/employer-profile': taskMember(({ world, caller }, params) =>
    employerReply(world, caller.id, idParam(params, 'employer_id')),
  ),

  '/api/tasks/top-taskers': taskMember(({ world, caller }, params) => ({
    success: true,
    taskers: taskersReply(world, caller.id, numberParam(params, 'limit') ?? 20),
  })),
};
