/*
 * Runs paid help between members: the poster's diamonds are taken when a task is posted, kept with
 * the task, and then go to the helper or back to the poster. The routes handle what members ask
 * for, while updateTasks moves tasks on by comparing the world's clock with the time of an
 * application. Both work on the same records in world.state.peerTasks, where the state field
 * decides which actions are allowed. A task ends through approveTask or cancelTask, which both
 * empty its held parts.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { byId, newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  pathId,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { kenyanDate } from '@/utils/time';
import { hasLeft, nameOf } from './accounts';
import { isBot } from './accounts/seeds';
import { isBlocked } from './chat/blocks';
import {
  addDiamonds,
  type BucketParts,
  balanceOf,
  handOverDiamonds,
  payDiamonds,
} from './diamonds';
import { notify, quoted } from './notifications';
import { nameFor, reachableMember } from './people/members';
import { addReport, dropReports } from './reports';

/**
 * Both limits are allowed values: rewards of 10 and 100,000 pass, while 9 and 100,001 are refused.
 * The create route checks them, but postTask doesn't.
 */
const MIN_COINS = 10;
const MAX_COINS = 100_000;

/**
 * The app has no page to choose a helper or to submit work, so tasks move on automatically. If the
 * helper is a member, the poster says when the work is done.
 */
const STEP_MS = 30_000;
/**
 * The order matters, because updateTask turns the number of elapsed steps into an index here.
 * hasHelper also uses this list to tell which states have a helper at work.
 */
const STEPS = ['assigned', 'in_progress', 'submitted'] as const;
/**
 * The clock takes a task with a member as helper no further than the second step, in_progress.
 */
const STEPS_OF_MEMBERS = 2;

const TYPES = [
  'resume_review',
  'interview_practice',
  'skill_tutoring',
  'project_help',
  'career_advice',
  'code_review',
  'design_feedback',
  'other',
];

interface Application {
  id: number;
  userId: number;
  message: string;
  /**
   * The steps are timed from this moment, not from when the applicant became the helper.
   */
  at: number;
}

/** Help that one member pays another for. The diamonds are held when the task is posted. */
interface PeerTask {
  id: number;
  posterId: number;
  name: string;
  description: string;
  type: string;
  /**
   * The full reward, which approveTask pays out. The held parts serve only for a refund.
   */
  coins: number;
  /** The poster's diamonds, until the task ends. */
  held: BucketParts[];
  postedAt: number;
  /**
   * A task goes from open through the steps to completed. It can be cancelled while open or by the
   * end of a dispute, and it becomes open again if its helper leaves before it ends.
   */
  state: 'open' | (typeof STEPS)[number] | 'completed' | 'cancelled' | 'disputed';
  /**
   * Missing until an applicant gets the task. It stays after the task ends, so that both sides can
   * still be told and can still open the task.
   */
  helperId?: number;
  applications: Application[];
}

/**
 * Adds the list to the shared State type, so that other areas can read it with its type. The seed
 * at the end of the file supplies the empty list.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    peerTasks: PeerTask[];
  }
}

/**
 * Finds the task that a route's path names. A hidden task gets the same refusal as an unknown one,
 * so the caller can't tell from the answer that a block exists.
 */
function taskIn({ world, caller, pathParams }: MemberCall): PeerTask {
  const id = pathId(pathParams);
  const task = world.state.peerTasks.find((one) => one.id === id);
  if (!task || !isShown(world, caller, task)) throw new Refusal('We could not find that task.');
  return task;
}

/**
 * Takes the payment before it adds the task, so a refused payment leaves no task behind. The parts
 * that payDiamonds returns are kept, because a refund hands back those same parts.
 */
function postTask(
  world: World,
  draft: Omit<PeerTask, 'held' | 'postedAt' | 'state' | 'applications'>,
) {
  const { posterId, coins, name } = draft;
  const { earned } = balanceOf(world, posterId);
  const held = payDiamonds(world, posterId, coins, `Task: ${name}`, {
    refusal: new Refusal(
      `This task needs ${coins} Diamonds, and you have ${earned}. You can’t pay for tasks with Gold.`,
    ),
  });
  const postedAt = world.now();
  const task: PeerTask = { ...draft, held, postedAt, state: 'open', applications: [] };
  world.state.peerTasks.push(task);
  return task;
}

function refund(
  world: World,
  { posterId, postedAt }: PeerTask,
  parts: BucketParts[],
  why: string,
): void {
  // Also passes on how long the diamonds were held, counted from the time of posting.
  handOverDiamonds(world, parts, posterId, why, { heldMs: world.now() - postedAt });
}

/**
 * Refunds first, because the next statement empties the held parts. It leaves helperId alone, so
 * after a dispute the helper still hears the result.
 */
function cancelTask(world: World, task: PeerTask): void {
  refund(world, task, task.held, `Task cancelled: ${task.name}`);
  Object.assign(task, { state: 'cancelled', held: [] });
}

/**
 * Sends a notification that opens the task itself, because the list of open tasks doesn't show
 * tasks that have a helper.
 */
function notifyMember(
  world: World,
  userId: number,
  { id, name }: PeerTask,
  title: string,
  body = quoted(name),
  options: Parameters<typeof notify>[5] = {},
): void {
  const url = `/community-task-detail?taskId=${id}`;
  // The options come last, so a caller can replace the url.
  notify(world, userId, 'peer_task', title, body, { url, ...options });
}

const notifyBoth = (world: World, task: PeerTask, title: string, words: string): void => {
  for (const userId of [task.posterId, task.helperId]) {
    // An open task may have no helper, and then only the poster is told.
    if (userId) notifyMember(world, userId, task, title, `${quoted(task.name)}: ${words}`);
  }
};

/** Returns the name of a task that still holds diamonds from this member. */
export function unfinishedTaskOf({ state }: World, userId: number): string | undefined {
  // Held parts are the test, not the state, so open, assigned and disputed tasks all count until
  // they are paid out or refunded.
  const task = state.peerTasks.find((one) => one.posterId === userId && one.held.length > 0);
  return task && `Community task: ${task.name}`;
}

/**
 * Completes a task and pays the helper. These diamonds don't expire, even if the poster's would
 * have.
 */
function approveTask(world: World, task: PeerTask, helperId: number): void {
  // Pays task.coins as new diamonds instead of handing over the held parts, which are then
  // dropped. Emptying them also stops unfinishedTaskOf from finding the task.
  addDiamonds(world, helperId, task.coins, `Task completed: ${task.name}`, { type: 'earn_task' });
  Object.assign(task, { state: 'completed', held: [] });
  notifyMember(world, helperId, task, `You earned ${task.coins} diamonds`);
}

/** Ends a disputed task, and gives the diamonds to the member that staff chose. */
export function endDispute(world: World, id: number, ownerId: number): void {
  const task = byId(world.state.peerTasks, id);
  // Does nothing for a task that is unknown, has no helper or is no longer disputed, so a second
  // decision on the same dispute can't pay twice.
  if (task?.state !== 'disputed' || task.helperId === undefined) return;
  // Any owner other than the helper means a refund to the poster. Both functions are called with
  // the same arguments, and cancelTask ignores the third.
  const [winner, endTask] =
    ownerId === task.helperId
      ? ['the helper', approveTask]
      : ['the member who posted it', cancelTask];
  endTask(world, task, task.helperId);
  notifyBoth(world, task, 'The dispute is over', `the ${task.coins} diamonds went to ${winner}.`);
}

/**
 * Gives each task to the first applicant, and moves on tasks that are due, because there are no
 * timers.
 */
function updateTasks(world: World): void {
  for (const task of world.state.peerTasks) {
    const { id, posterId, helperId, state } = task;
    // An open task is included because it may have an applicant waiting. Completed and cancelled
    // tasks match neither branch and stay as they are.
    if (state === 'open' || hasHelper(task)) updateTask(world, task);
    else if (state === 'disputed' && hasLeft(world, helperId ?? 0)) {
      // With the helper gone, the poster wins the dispute. The reports about the task are dropped
      // too, as staff have nothing left to decide.
      endDispute(world, id, posterId);
      dropReports(world, 'task', id);
    }
  }
}

/**
 * Brings one task up to date in a single call, however many steps have passed. If nobody updated
 * it for 90 seconds after a bot applied, it goes straight from open to submitted, and the poster
 * gets both the message about the helper and the one about the finished work.
 */
function updateTask(world: World, task: PeerTask): void {
  if (task.helperId !== undefined && hasLeft(world, task.helperId)) {
    // The next applicant gets the task, or the poster can cancel it.
    task.state = 'open';
    delete task.helperId;
  }
  // Read only now, because the block above may have removed the helper, and the search below must
  // then look for a new one.
  const { helperId, posterId } = task;
  // Without a helper, the earliest applicant whom the poster can reach is chosen. With one, this
  // finds the helper's own application, without testing again whether the two can reach each
  // other.
  const applicant = task.applications.find(({ userId }) =>
    helperId === undefined ? reachableMember(world, userId, posterId) : userId === helperId,
  );
  if (!applicant) return;
  // An application from 70 seconds ago gives 2 steps, so the state is in_progress. Under 30
  // seconds gives 0, the index becomes -1, and the task stays as it is.
  const stepCount = Math.floor((world.now() - applicant.at) / STEP_MS);
  const lastStep = isBot(applicant.userId) ? STEPS.length : STEPS_OF_MEMBERS;
  const state = STEPS[Math.min(stepCount, lastStep) - 1];
  if (!state) return;
  const helper = nameOf(world, applicant.userId);
  // Uses the value read before the update below, so these messages are sent once for each new
  // helper.
  if (helperId === undefined) {
    notifyMember(world, applicant.userId, task, 'The task is yours');
    const words = `${quoted(task.name)}: when the work is done, choose “Approve & Pay”.`;
    notifyMember(world, posterId, task, `${helper} is your helper now`, words);
  }
  // Compares with the old state, so it must run before the assignment below. Otherwise the poster
  // would never be told.
  if (state === 'submitted' && task.state !== state) {
    notifyMember(world, posterId, task, `${helper} has finished your task`);
  }
  Object.assign(task, { state, helperId: applicant.userId });
  // A bot can't press the approve button, so its tasks are paid after a fourth step, 120 seconds
  // after the application. This also pays a member whose task is still in_progress.
  if (isBot(posterId) && stepCount > STEPS.length) approveTask(world, task, applicant.userId);
}

/**
 * Hides a task if its poster and the caller have blocked each other, unless the caller is its
 * helper.
 */
const isShown = (world: World, caller: Account, task: PeerTask): boolean =>
  isParty(caller, task) || !isBlocked(world, caller.id, task.posterId);

const isParty = (caller: Account, { posterId, helperId }: PeerTask): boolean =>
  caller.id === posterId || caller.id === helperId;

const hasApplied = (userId: number, { applications }: PeerTask): boolean =>
  applications.some((application) => application.userId === userId);

function refuseUnless(isAllowed: boolean): void {
  if (!isAllowed) throw new Refusal('You can’t do that with this task now.');
}

/**
 * Every state except completed and cancelled counts as held, including a disputed one.
 */
function escrowOf({ state }: PeerTask): string {
  if (state === 'completed') return 'released';
  return state === 'cancelled' ? 'refunded' : 'held';
}

const hasHelper = ({ state }: PeerTask): boolean => STEPS.some((step) => step === state);

/**
 * An assigned task isn't under way yet, so it can't be approved or disputed, and it can't be
 * cancelled either, because that needs an open task.
 */
const isUnderWay = (task: PeerTask): boolean => hasHelper(task) && task.state !== 'assigned';

function taskReply(world: World, viewer: Account, task: PeerTask) {
  const { state, helperId } = task;
  // The poster and the helper see each other's names through nameOf. For others, nameFor decides
  // what this viewer may see.
  const memberName = (userId: number) =>
    isParty(viewer, task) ? nameOf(world, userId) : nameFor(world, userId, viewer.id);
  return {
    id: task.id,
    name: task.name,
    description: task.description,
    coin_reward: task.coins,
    task_type: task.type,
    state,
    escrow_state: escrowOf(task),
    poster_name: memberName(task.posterId),
    helper_name: helperId === undefined ? '' : memberName(helperId),
    is_poster: task.posterId === viewer.id,
    is_helper: helperId === viewer.id,
    user_applied: hasApplied(viewer.id, task),
  };
}

/** Returns the open tasks that a member may see, newest first. */
export function openPeerTasks(world: World, viewer: Account): PeerTask[] {
  // Tasks are stored in the order of posting. The filter makes a new array, so reversing it leaves
  // the stored order intact.
  return world.state.peerTasks
    .filter((task) => task.state === 'open' && isShown(world, viewer, task))
    .reverse();
}

/**
 * Each tab is a test on a task, and the keys are also the allowed values of the tab parameter. The
 * route applies isShown on top of the test.
 */
const TABS = {
  browse: (_: Account, { state }: PeerTask) => state === 'open',
  posted: ({ id }: Account, { posterId }: PeerTask) => posterId === id,
  applied: ({ id }: Account, task: PeerTask) => hasApplied(id, task),
};

const rpcRoutes: RpcRoutes = {
  '/api/community-tasks': member(({ world, caller }, params) => {
    const tab = choiceParam(params, 'tab', Object.keys(TABS) as (keyof typeof TABS)[]);
    const tasks = world.state.peerTasks.filter(
      (task) => TABS[tab](caller, task) && isShown(world, caller, task),
    );
    return { success: true, tasks: tasks.map((task) => taskReply(world, caller, task)).reverse() };
  }),

  '/community-tasks/create': member(({ world, caller }, params) => {
    const coins = idParam(params, 'coin_reward');
    if (coins < MIN_COINS) throw new Refusal(`Minimum reward is ${MIN_COINS} coins`);
    if (coins > MAX_COINS) throw new Refusal(`Maximum reward is ${MAX_COINS} coins`);
    // The fields are read before postTask runs, so a missing name or a wrong type is refused
    // before diamonds are taken.
    const task = postTask(world, {
      id: newId(world),
      posterId: caller.id,
      name: requiredText(params, 'name', MAX_LENGTHS.line),
      description: requiredText(params, 'description'),
      type: choiceParam(params, 'task_type', TYPES),
      coins,
    });
    return { success: true, ...extraFields({ task_id: task.id }) };
  }),

  '/api/community-tasks/:id/detail': member((call) => {
    const { world, caller } = call;
    const task = taskIn(call);
    const isPoster = task.posterId === caller.id;
    return {
      success: true,
      task: taskReply(world, caller, task),
      applications: (isPoster ? task.applications : [])
        .filter(
          ({ userId }) => userId === task.helperId || reachableMember(world, userId, caller.id),
        )
        .map(({ id, userId, message, at }) => ({
          id,
          user_name: nameOf(world, userId),
          message,
          date: kenyanDate(at),
        })),
    };
  }),

  '/community-tasks/:id/apply': member((call, params) => {
    const { world, caller } = call;
    const task = taskIn(call);
    const message = textParam(params, 'message', MAX_LENGTHS.offer);
    // One application for each member matters, because updateTask uses the first one it finds to
    // time the steps.
    refuseUnless(task.state === 'open' && !isParty(caller, task) && !hasApplied(caller.id, task));
    task.applications.push({ id: newId(world), userId: caller.id, message, at: world.now() });
    notifyMember(world, task.posterId, task, `${caller.name} wants to help`, quoted(task.name), {
      switchNames: ['notif_tasks'],
    });
    return { success: true };
  }),

  '/community-tasks/:id/approve': member((call) => {
    const { world, caller } = call;
    const task = taskIn(call);
    const { helperId } = task;
    // Written out instead of using refuseUnless, so that TypeScript knows below that helperId is a
    // number.
    if (caller.id !== task.posterId || !isUnderWay(task) || helperId === undefined) {
      throw new Refusal('You can’t do that with this task now.');
    }
    approveTask(world, task, helperId);
    return { success: true };
  }),

  '/community-tasks/:id/dispute': member((call, params) => {
    const { world, caller } = call;
    const task = taskIn(call);
    const reason = requiredText(params, 'reason', MAX_LENGTHS.work);
    refuseUnless(isParty(caller, task) && isUnderWay(task));
    // This state isn't one of the steps, so the clock no longer moves the task. The diamonds stay
    // held until endDispute runs.
    task.state = 'disputed';
    const { id: subjectId, name: words, posterId, helperId = 0 } = task;
    // The report is about the other side: the helper if the poster complains, and the poster if
    // the helper does.
    const reportedId = caller.id === posterId ? helperId : posterId;
    addReport(world, { by: caller.id, kind: 'task', subjectId, about: reportedId, words, reason });
    notifyBoth(
      world,
      task,
      'A dispute is open',
      `our staff will decide who gets the ${task.coins} diamonds.`,
    );
    return { success: true };
  }),

  '/community-tasks/:id/cancel': member((call) => {
    const task = taskIn(call);
    // Once somebody has the task, the poster can't take the diamonds back alone.
    refuseUnless(call.caller.id === task.posterId && task.state === 'open');
    cancelTask(call.world, task);
    return { success: true };
  }),
};

type Seed = [posterId: number, name: string, description: string, type: string, coins: number];

const SEEDS: Seed[] = [
  [
    12,
    'Translate a shop menu into Swahili',
    'Fourteen dishes for a café in Kisumu. I can send you a photo of the English one.',
    'project_help',
    60,
  ],
  [
    103,
    'Read my CV before I send it',
    'One page, for a job as an electrician at a hotel. Tell me what you would leave out.',
    'resume_review',
    40,
  ],
  [
    12,
    'Explain fractions to my niece',
    'She is eleven and cries when she sees a half. Two calls of 30 minutes would help a lot.',
    'skill_tutoring',
    120,
  ],
  [
    11,
    'Look over the posters for our chama',
    'There are three drafts, and we can’t agree. Which one would you stop for at a bus stage?',
    'design_feedback',
    80,
  ],
  [
    11,
    'Ask me ten interview questions in English',
    'I have applied at a supermarket. Please call me, and don’t be too kind.',
    'interview_practice',
    50,
  ],
];

const FIRST_ID = 9701;

const past: Past[] = [
  [
    6,
    (world) => {
      for (const [index, [posterId, name, description, type, coins]] of SEEDS.entries()) {
        // Gives each poster the exact reward first, so that postTask can take it. The third task,
        // for example, adds 120 diamonds and holds them at once.
        addDiamonds(world, posterId, coins, 'Help for another member', { type: 'earn_task' });
        postTask(world, { id: FIRST_ID + index, posterId, name, description, type, coins });
      }
    },
  ],
  [
    1,
    (world) => {
      const lastTask = world.state.peerTasks.at(-1);
      const message = 'I did this for two years at a call centre.';
      // Applies to the last seed, which has the id 9705. The update after this needs the
      // application in place to find a helper.
      lastTask?.applications.push({ id: 9790, userId: 12, message, at: world.now() });
    },
  ],
  [0.9, updateTasks],
];

export default area({ seed: () => ({ peerTasks: [] }), past, rpcRoutes, catchUp: updateTasks });
