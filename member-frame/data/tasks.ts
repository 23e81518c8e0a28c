import { api } from '../../api/backend';
import { CONNECTION_LOST } from '../../api/request';
import { Unanswered } from '../../utils/failure';
import {
  filled,
  isRecord,
  list,
  number,
  present,
  record,
  records,
  text,
  type Wire,
} from '../../utils/json';
import { answered } from '../../utils/reply';
import { count, countOr, flag, recordOf, words } from './fields';

/** One access level of paid work; the server names them by code or in words. */
export const TIERS = {
  L0: { name: 'Microtask', word: 'microtask' },
  L1: { name: 'Starter', word: 'starter' },
  L2: { name: 'Skilled', word: 'skilled' },
  L3: { name: 'Elite', word: 'elite' },
} as const;

export type Tier = keyof typeof TIERS;

export const TIER_CODES = Object.keys(TIERS) as Tier[];

/** The code of a tier that was sent as code or in words; none for any other text. */
export const tierCode = (sent: string): Tier | undefined =>
  TIER_CODES.find((code) => code === sent || TIERS[code].word === sent.toLowerCase());

/**
 * What one piece of work pays, in dollars. The server has several names for it, and each page has
 * an order of its own in which it goes through them.
 */
export const payOn = {
  findCard: countOr(['payout', 'task_payout', 'reward', 'budget_per_unit'], 0),
  findSort: countOr(['payout', 'task_payout', 'reward'], 0),
  page: countOr(['reward', 'task_payout'], 0),
  myTask: countOr(['reward_usd', 'reward', 'task_payout', 'budget_per_unit'], 0),
  myTaskSum: countOr(['reward_usd', 'reward', 'task_payout'], 0),
  pipeline: countOr(['reward_usd', 'payout', 'task_payout', 'reward'], 0),
  sheet: countOr(['payout', 'task_payout'], 0),
  room: countOr(['reward', 'budget_per_unit'], 0),
  /** Here a 0 ends the search. */
  submit: count(['reward_usd', 'reward', 'task_payout', 'budget_per_unit']),
  microtask: countOr(['reward', 'budget_per_unit'], 1.5),
  feed: count('reward_usd'),
  profile: count('reward'),
} as const;

const texts = (name: string) => (wire: Wire) =>
  list(wire[name])
    .map((item) => text(item))
    .filter(Boolean);

const isLocked = ({ gate_status }: Wire): boolean => gate_status === 'locked';

/** A task as the marketplace's cards show it. */
export const toTask = recordOf({
  id: count('id'),
  name: words(['name', 'title']),
  summary: words(['summary', 'description']),
  domain: words(['domain', 'category', 'platform']),
  tier: (wire) => tierCode(text(wire.tier) || text(wire.gate_tier)),
  /** Worded for the card. */
  tierLabel: words(['gate_tier', 'tier_label']),
  pay: payOn.findCard,
  sortPay: payOn.findSort,
  payType: words('pay_type'),
  entryUsd: countOr('entry_cost', 0),
  entryDiamonds: countOr('diamond_entry', 0),
  /** 0 and below: as many as like. */
  spots: count(['spots_left', 'task_spots']),
  closes: (wire) => (wire.deadline_days ? `${text(wire.deadline_days)} days` : text(wire.closes)),
  applied: countOr(['application_count', 'applied_count', 'applied'], 0),
  format: words('work_format', 'task'),
  location: words('work_location', 'remote'),
  matched: flag('matched'),
  matchReasons: texts('match_reasons'),
  tags: texts('tags'),
  isHot: flag('is_hot'),
  isUniversal: flag('is_universal'),
  isLocked,
  missing: texts('gate_missing'),
  saved: flag('saved'),
});

export type Task = ReturnType<typeof toTask>;

/** A task as the find-work list shows it. */
export const toFeedTask = recordOf({
  id: count('id'),
  name: words('name'),
  category: words('category'),
  description: (wire) => withoutMarkup(text(wire.description)),
  pay: payOn.feed,
  entryDiamonds: countOr('diamond_entry', 0),
  labels: (wire) =>
    [
      text(wire.gate_tier_label),
      text(wire.badge_required_label),
      wire.task_turnaround ? `${text(wire.task_turnaround)} to deliver` : '',
    ].filter(Boolean),
  /** Below 0: as many as like. */
  spots: countOr(['spots_remaining', 'task_spots'], 0),
  applied: countOr('application_count', 0),
  missing: (wire) => (isLocked(wire) ? texts('gate_missing')(wire) : []),
  saved: flag('saved'),
});

export type FeedTask = ReturnType<typeof toFeedTask>;

export interface TaskFeed {
  tasks: FeedTask[];
  /** Open tasks of each tier that has some, by the key that asks for it. */
  tiers: { key: string; count: number }[];
  total: number;
}

function tiersIn(sent: unknown): TaskFeed['tiers'] {
  return Object.entries(record(sent))
    .map(([key, value]) => ({ key, count: number(value) }))
    .filter((tier) => tier.count > 0)
    .sort((a, b) => a.key.localeCompare(b.key));
}

export interface TaskMatches {
  tasks: Task[];
  /** The server knows no skills of the member to match by. */
  isColdStart: boolean;
  pages: number;
  total: number;
}

/** Steps come one a line and numbered, or as a list. */
function stepsIn(sent: unknown): string[] {
  const lines = Array.isArray(sent) ? sent.map((line) => text(line)) : text(sent).split('\n');
  return lines
    .filter((line) => line.trim())
    .map((line) => withoutMarkup(line.replace(/^\d+\.\s*/, '')));
}

function skillsIn(sent: unknown): string[] {
  const skills = Array.isArray(sent) ? sent.map((skill) => text(skill)) : text(sent).split(',');
  return skills.map((skill) => skill.trim()).filter(Boolean);
}

/** A task's page takes any other tier for the lowest. */
const gateTier = (sent: unknown): Tier => TIER_CODES.find((code) => code === sent) ?? 'L0';

/** A task as its own page shows it. */
export const toTaskPage = recordOf({
  id: count('id'),
  name: words('name'),
  summary: words('summary'),
  description: (wire) => withoutMarkup(text(wire.description)),
  steps: (wire) => stepsIn(filled(wire.what_you_do, wire.steps, wire.instructions)),
  skills: (wire) => skillsIn(wire.skills_required),
  category: words('category'),
  topic: words(['category', 'skill_name'], 'Task'),
  platform: words('platform'),
  tier: ({ gate_tier }) => gateTier(gate_tier),
  tierLabel: ({ gate_tier, gate_tier_label: label }) =>
    text(label) || `${TIERS[gateTier(gate_tier)].name} · ${gateTier(gate_tier)}`,
  pay: payOn.page,
  /** Diamonds. */
  fee: countOr(['application_cost', 'coin_cost'], 20),
  turnaround: words('task_turnaround'),
  timeAllowed: words(['task_turnaround', 'work_duration'], '48 hours'),
  isFunded: flag('is_escrow_funded'),
  applied: countOr('application_count', 0),
  /** 0 and below: as many as like. */
  spots: countOr(['max_participants', 'task_spots'], 0),
  closes: words('closes_in', 'Open'),
  isJob: ({ work_format }) => work_format === 'job',
  location: words('work_location'),
  region: words('eligibility_region'),
  badge: ({ badge_required: badge }) => (badge === 'none' ? '' : text(badge)),
  employerName: words('employer_name', 'Brivano'),
  employerTasks: words('employer_tasks_posted', '—'),
  /** Percent; a client who approved nothing has 0. */
  approvalRate: count('employer_approval_rate', 98),
  quizCategory: words('quiz_category_code', 'general'),
});

export type TaskPage = ReturnType<typeof toTaskPage>;

export interface TaskDetail {
  task: TaskPage;
  canApply: boolean;
  joined: boolean;
  /** The fee is paid, and its quiz waits for the member. */
  isPaid: boolean;
  /** Why the member may not apply. */
  gateReason: string;
}

const toRoomStep = recordOf({
  key: words('key'),
  label: words('label'),
  sub: words('sub'),
  done: flag('done'),
  active: flag('active'),
});

const toRoomTexts = recordOf({
  name: words(['name', 'title']),
  employerName: words('employer_name', 'Employer'),
  employerId: countOr('employer_id', 0),
  turnaround: words('turnaround', '48h'),
  category: words('category'),
});

/** The place where one task is worked on. Its own data stands before that of the task. */
export function taskRoomOf(room: Wire, task: Wire, row: Wire) {
  const known = Object.fromEntries(Object.entries(room).filter(([, value]) => value));
  return {
    ...toRoomTexts({ ...task, ...known }),
    isKnown: [room, task, row].some((sent) =>
      Boolean(filled(sent.name, sent.title, sent.task_name)),
    ),
    name: text(filled(room.name, task.name, task.title, row.name), 'Task'),
    tierLabel: text(filled(room.tier_label, task.gate_tier, task.tier_label), 'Starter'),
    reward: number(filled(room.reward, payOn.room(task))),
    description: withoutMarkup(text(task.description)),
    steps: records(room.steps).map(toRoomStep),
  };
}

export type TaskRoom = ReturnType<typeof taskRoomOf>;

export const toTaskTodo = recordOf({ id: count('id'), text: words('text'), done: flag('done') });

export type TaskTodo = ReturnType<typeof toTaskTodo>;

/** One member's way through one task. */
export const toTaskParticipant = recordOf({
  id: count('id'),
  taskId: countOr(['task_id', 'id'], 0),
  participantId: countOr(['participant_id', 'id'], 0),
  name: words(['task_name', 'name', 'title']),
  /** Where a tap leads; the label falls back to `status`. */
  state: words('state'),
  labelled: words(['state', 'status']),
  stage: words(['stage', 'state'], 'applied'),
  pay: payOn.myTask,
  sumPay: payOn.myTaskSum,
  pipelinePay: payOn.pipeline,
  sheetPay: payOn.sheet,
  platform: words('platform', 'Web'),
  domain: words(['domain', 'category']),
  line: words(['category', 'description', 'short_description'], 'Submit your work'),
  client: words(['client', 'employer']),
  steps: count('activity_count'),
  stepsDone: count('completed_activities'),
  dueIn: words('due_in'),
  deadline: words(['deadline_text', 'time_remaining']),
  deadlineText: words('deadline_text'),
  isUrgent: flag('deadline_urgent'),
  paidOn: words('paid_date'),
  isUnderReview: flag('review_status'),
  entryUsd: countOr('entry_cost', 0),
  /** As it came, for the screens that are opened with it. */
  sent: (wire) => wire,
});

export type TaskParticipant = ReturnType<typeof toTaskParticipant>;

/** One piece of work that was handed in. */
export const toTaskActivity = recordOf({
  id: count('id'),
  taskId: countOr(['task_id', 'id'], 0),
  title: words(['title', 'name']),
  taskName: words(['task_name', 'name']),
  /** The member's own lists begin with what the work itself is called. */
  ownName: words(['name', 'description', 'task_name'], 'Activity'),
  workerName: words('worker_name'),
  state: words('state'),
  labelled: words(['state', 'status']),
  /** "earned", "pending" and the like, or a state. */
  status: words(['status', 'state'], 'pending'),
  isPaid: ({ state, status }) => state === 'paid' || status === 'paid',
  isMicrotask: flag('is_microtask'),
  platform: words('platform'),
  category: words('category'),
  domain: words(['domain', 'category']),
  client: words('client'),
  proofUrl: words('proof_url'),
  proofText: words('proof_text'),
  amount: countOr(['credits_earned', 'payout', 'amount', 'reward'], 0),
  ownAmount: countOr(['credits_earned', 'amount', 'reward'], 0),
  amountPaid: count('amount_paid'),
  revisions: count('revision_count'),
  reviewNote: words('review_note'),
  caption: words('posted_caption'),
  /** What its employer pays on approval. */
  payout: count('payout'),
  /** The task's budget can pay it now. */
  canFund: ({ can_fund }) => can_fund === true,
  blockedReason: words('blocked_reason'),
  rating: count('employer_rating'),
  feedback: words('employer_feedback'),
  isAutoApproved: flag('is_auto_approved'),
  sentOn: words(['submitted_at', 'date', 'created_at']),
  submittedAt: words('submitted_at'),
  submittedOn: words(['submitted_at', 'date', 'submitted_date'], 'Today'),
  time: words('time'),
  reviewedAt: words('reviewed_at'),
  approvedAt: words('approved_at'),
  paidAt: words('paid_at'),
  /** Only the task's employer decides; without a word from the server the page lets it judge. */
  canReview: ({ can_review }) => can_review !== false,
});

export type TaskActivity = ReturnType<typeof toTaskActivity>;

const toTaskActivityStats = recordOf({
  completed: count('completed'),
  /** Dollars. */
  earned: count('earned'),
  pending: count('pending'),
});

export interface TaskActivities {
  rows: TaskActivity[];
  stats: ReturnType<typeof toTaskActivityStats>;
}

export const toTaskEarnings = recordOf({
  /** Dollars. */
  total: count('total'),
  /** Pieces of work on the 72-hour clock. */
  pending: count('pending'),
  /** Diamonds. */
  available: count('available'),
});

export type TaskEarnings = ReturnType<typeof toTaskEarnings>;

export const toTaskGateStatus = recordOf({
  currentTier: words('current_tier', 'L0'),
  isUnlocked: flag('unlocked'),
  hasMicrotasks: flag('microtask_unlocked'),
  diamondBalance: count('diamond_balance'),
  diamonds: countOr(['diamond_balance', 'diamonds'], 0),
  hasBadge: ({ has_badge }) => has_badge !== false,
  reliability: countOr(['reliability_score', 'reliability'], 94),
  shownReliability: countOr('reliability_score', 94),
});

export type TaskGateStatus = ReturnType<typeof toTaskGateStatus>;

const option = recordOf({ id: ({ id }) => id, text: words(['text', 'label']) });

const question = recordOf({
  id: ({ id }) => id,
  text: words(['text', 'question']),
  answers: ({ answers, options }) => records(answers ?? options).map(option),
});

export type TaskQuestion = ReturnType<typeof question>;

/** An attempt at the quiz of a task. Its fee is paid: it must not get lost. */
export interface TaskAttempt {
  taskId: number | string;
  attemptId: unknown;
  questions: TaskQuestion[];
}

/** The questions of an apply reply; none when the member got in without a quiz. */
export function questionsIn(reply: Wire): TaskQuestion[] | undefined {
  const quiz = isRecord(reply.quiz) ? reply.quiz : undefined;
  const sent = quiz?.questions ?? reply.questions;
  return quiz || sent ? records(sent).map(question) : undefined;
}

export interface TaskAnswer {
  question_id: unknown;
  answer_id: unknown;
}

const toVerdict = recordOf({
  /** Whether the server said who passed; else the score has to tell. */
  isJudged: ({ passed }) => typeof passed === 'boolean',
  isRefused: ({ passed, error }) => typeof passed !== 'boolean' && Boolean(error),
  passed: ({ success, passed }) => Boolean(success && passed),
  score: count('score'),
  total: count('total'),
  queued: flag('queued'),
  position: countOr('queue_position', 1),
  error: words('error'),
});

export type TaskVerdict = ReturnType<typeof toVerdict>;

const toTaskQueueStatus = recordOf({
  queued: flag('queued'),
  position: count('queue_position'),
  total: count('queue_total'),
  isActive: ({ enrolled, state }) => Boolean(enrolled) && state === 'active',
  state: words('state'),
});

export type TaskQueueStatus = ReturnType<typeof toTaskQueueStatus>;

export const toTaskSuggestion = recordOf({
  type: words('type'),
  id: count('id'),
  name: words('name'),
  skill: words('skill'),
  payout: count('payout'),
});

export type TaskSuggestion = ReturnType<typeof toTaskSuggestion>;

/**
 * The rows of a reply that holds them under a name or is the list itself. A refusal, or a reply
 * without any, is a failed load.
 */
export function rowsIn(reply: unknown, ...names: string[]): Wire[] {
  if (Array.isArray(reply)) return records(reply);
  const sent = answered(record(reply));
  const found = names.map((name) => sent[name]).find(Array.isArray);
  if (!found) throw new Error('request_failed');
  return records(found);
}

/** The task of a detail reply, which may be the task itself. A refusal is a failed load. */
export function taskIn(reply: Wire | null): Wire {
  const sent = answered(reply);
  return isRecord(sent.task) ? sent.task : sent;
}

/** Members' and clients' texts may hold markup, which is never shown as such. */
export const withoutMarkup = (sent: string): string => sent.replace(/<[^>]*>/g, '').trim();

export interface MyTasks {
  rows: TaskParticipant[];
  totals: { applied: number; queued: number; active: number; completed: number };
  /** How many tasks stand at each stage; none when the server didn't say. */
  counts: Readonly<Record<string, number>> | undefined;
  earnings: TaskEarnings | undefined;
}

function countsIn(reply: Wire): MyTasks['counts'] {
  if (isRecord(reply.counts)) {
    return Object.fromEntries(
      Object.entries(reply.counts).map(([stage, count]) => [stage, number(count)]),
    );
  }
  if (reply.total_applied === undefined) return undefined;
  return {
    applied: number(reply.total_applied),
    active: number(reply.total_active),
    completed: number(reply.total_completed),
    queued: number(reply.total_queued),
  };
}

export const taskApi = {
  detail: async (taskId: number | string): Promise<TaskDetail> => {
    const reply = await api.getTaskDetail(taskId);
    const sent = taskIn(reply);
    const task = toTaskPage(sent);
    // Nobody may pay to apply for what the server didn't name.
    if (!task.id) throw new Error('request_failed');
    const canApply = Boolean(present(reply?.can_participate, true));
    const joined = Boolean(reply?.already_joined);
    return {
      task,
      canApply,
      joined,
      isPaid: canApply && !joined && Boolean(sent.participant_id),
      gateReason: text(reply?.gate_reason),
    };
  },

  /** Open tasks, in the order in which they suit the member. */
  matches: async (search: string, page: number, tier: Tier | ''): Promise<TaskMatches> => {
    const params = { search, page, tier: tier || undefined };
    const reply = record(await api.read('/api/tasks/best-matches', params));
    const tasks = rowsIn(reply, 'tasks').map(toTask);
    return {
      tasks,
      isColdStart: reply.match_mode === 'cold_start',
      pages: number(reply.pages) || 1,
      total: number(reply.total) || tasks.length,
    };
  },

  suggestions: async (typed: string): Promise<TaskSuggestion[]> => {
    const reply = await api.read('/api/tasks/search-suggest', { q: typed });
    return rowsIn(record(reply), 'suggestions').map(toTaskSuggestion);
  },

  /** All open tasks. */
  feed: async (tier: string, search: string): Promise<TaskFeed> => {
    const reply = record(await api.getTasks(tier || undefined, undefined, search || undefined));
    return {
      tasks: records(answered(reply).tasks).map(toFeedTask),
      tiers: tiersIn(reply.tier_counts),
      total: number(reply.total),
    };
  },

  activities: async (state?: string): Promise<TaskActivities> => {
    const reply = await api.getMyActivities(state);
    const { stats, total_paid, total_pending } = record(reply);
    return {
      rows: rowsIn(reply, 'activities').map(toTaskActivity),
      stats: isRecord(stats)
        ? toTaskActivityStats(stats)
        : { completed: number(total_paid), earned: 0, pending: number(total_pending) },
    };
  },

  /** The member's own tasks at one stage, or all of them. */
  mine: async (state?: string): Promise<MyTasks> => {
    const reply = await api.getMyTasks(state);
    const { total_applied, total_queued, total_active, total_completed, earnings } = record(reply);
    return {
      rows: rowsIn(reply, 'tasks', 'participants').map(toTaskParticipant),
      totals: {
        applied: number(total_applied),
        queued: number(total_queued),
        active: number(total_active),
        completed: number(total_completed),
      },
      counts: countsIn(record(reply)),
      earnings: isRecord(earnings) ? toTaskEarnings(earnings) : undefined,
    };
  },

  /** The member's checklist for a task, empty while none was saved. */
  todos: async (taskId: number | string): Promise<TaskTodo[]> => {
    const params = { task_id: taskId, action: 'get' };
    const reply = answered(await api.read('/api/tasks/todos', params));
    return records(record(reply).todos).map(toTaskTodo);
  },

  /** Takes the place of the whole list. */
  saveTodos: (taskId: number | string, todos: readonly TaskTodo[]) =>
    api.call('/api/tasks/todos', { task_id: taskId, action: 'save', todos }).then(answered),

  /** The diamonds that a member can apply with. */
  diamonds: async (): Promise<number> => {
    const wallet = await api.getCoinWallet().then(answered);
    return number(filled(wallet.balance_earned, wallet.diamonds));
  },

  /** Judges the answers once; the same attempt again gives the same verdict. */
  completeQuiz: async ({ taskId, attemptId }: TaskAttempt, answers: TaskAnswer[]) => {
    const reply = await api.call('/api/tasks/quiz-complete', {
      task_id: taskId,
      attempt_id: attemptId,
      answers,
    });
    // A verdict has to be told: the fee is paid, and the answers can be sent again.
    if (!['success', 'passed', 'error'].some((name) => name in record(reply))) {
      throw new Unanswered(CONNECTION_LOST);
    }
    return toVerdict(reply);
  },

  queueStatus: async (taskId: number | string): Promise<TaskQueueStatus> =>
    toTaskQueueStatus(await api.read('/api/tasks/queue-status', { task_id: taskId })),
};

/** Why work was not taken, or none when it was. */
export interface NotTaken {
  /** The link was no good, and nothing was handed in. */
  isDraft: boolean;
  /** The server's words, if it has any. */
  error: string;
}

export function notTaken(reply: Wire | null): NotTaken | undefined {
  const { success, activity_state: state, error } = record(reply);
  const isDraft = state === 'draft';
  return success && !isDraft ? undefined : { isDraft, error: text(error) };
}
