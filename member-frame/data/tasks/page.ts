import { api } from '@/api/backend';
import { flag, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { withoutMarkup } from '@/utils/html';
import { firstFilled, firstPresent, isRecord, number, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { isLocked, missingIn } from './market';
import { readParticipation } from './mine';
import { feeOf, payOn } from './pay';
import { TIER_CODES, TIERS, type Tier } from './tiers';

/** Reads the steps from a list, or from a text with one numbered step on each line. */
function stepsIn(data: unknown): string[] {
  const lines = Array.isArray(data) ? data.map((line) => text(line)) : text(data).split('\n');
  return lines
    .filter((line) => line.trim())
    .map((line) => withoutMarkup(line.replace(/^\d+\.\s*/, '')));
}

function skillsIn(data: unknown): string[] {
  const skills = Array.isArray(data) ? data.map((skill) => text(skill)) : text(data).split(',');
  return skills.map((skill) => skill.trim()).filter(Boolean);
}

/** Returns the tier, or the lowest one if the server sends anything else. */
const gateTier = (value: unknown): Tier => TIER_CODES.find((code) => code === value) ?? 'L0';

/** A task as its own page shows it. */
const toTaskPage = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  summary: textFrom('summary'),
  description: (wire) => withoutMarkup(text(wire.description)),
  steps: (wire) => stepsIn(firstFilled(wire.what_you_do, wire.steps, wire.instructions)),
  skills: (wire) => skillsIn(wire.skills_required),
  category: textFrom('category'),
  topic: textFrom(['category', 'skill_name'], 'Task'),
  platform: textFrom('platform'),
  tier: ({ gate_tier }) => gateTier(gate_tier),
  tierLabel: ({ gate_tier, gate_tier_label: label }) =>
    text(label) || `${TIERS[gateTier(gate_tier)].name} · ${gateTier(gate_tier)}`,
  pay: payOn.page,
  /** Diamonds. */
  fee: feeOf,
  hasQuiz: ({ has_quiz }) => has_quiz !== false,
  turnaround: textFrom('task_turnaround'),
  timeAllowed: textFrom(['task_turnaround', 'work_duration'], '48 hours'),
  /** The client has paid for the work in advance, and reviews it. */
  isFunded: flag('is_escrow_funded'),
  applicationCount: numberOr('application_count', 0),
  /** 0 or less means no limit. */
  spots: numberOr(['max_participants', 'task_spots'], 0),
  closes: textFrom('closes_in', 'Open'),
  isJob: ({ work_format }) => work_format === 'job',
  location: textFrom('work_location'),
  region: textFrom('eligibility_region'),
  /** Such as "Tech badge", or "" if the task needs none. */
  badge: ({ badge_required: badge, badge_required_label: label, category }) =>
    badge && badge !== 'none' ? text(label) || `${text(category)} badge`.trim() : '',
  employerName: textFrom('employer_name', 'Brivano'),
  employerTasks: textFrom('employer_tasks_posted', '—'),
  /** In percent. */
  approvalRate: numberFrom('employer_approval_rate', 98),
  quizCategory: textFrom('quiz_category_code', 'general'),
});

export type TaskPage = ReturnType<typeof toTaskPage>;

export interface TaskDetail {
  task: TaskPage;
  canApply: boolean;
  hasJoined: boolean;
  /** The member's stage on the task, or "" if they haven't joined or it is unknown. */
  state: string;
  /** The member has applied but hasn't finished the quiz. They may have paid the fee. */
  isBegun: boolean;
  /** Why the member can't apply. */
  gateReason: string;
  /** The task as the server sent it. */
  wire: Wire;
}

/**
 * Returns the task in the reply, which may be the task itself. Throws if the reply is a refusal.
 */
export function taskIn(reply: Wire | null): Wire {
  const data = requireReply(reply);
  return isRecord(data.task) ? data.task : data;
}

export async function readTask(taskId: number): Promise<TaskDetail> {
  const [reply, participation] = await Promise.all([
    api.getTaskDetail(taskId),
    readParticipation(taskId).catch(() => null),
  ]);
  const data = taskIn(reply);
  const task = toTaskPage(data);
  const state = participation?.shownState ?? '';
  const isBegun = state === 'qualifying';
  const hasJoined = Boolean(firstPresent(reply?.already_joined, participation));
  // If the reply is the task itself, only the member's own tasks show whether they have joined.
  const isSure = participation !== null || !(hasJoined || data === reply);
  // Members must not pay for an unknown task, or for one that they already work on.
  if (!task.id || !isSure) throw new Error('request_failed');
  return {
    task,
    canApply:
      isBegun || Boolean(firstPresent(reply?.can_participate, !participation && !isLocked(data))),
    hasJoined: hasJoined && !isBegun && state !== 'rejected',
    state,
    isBegun,
    gateReason: text(firstPresent(reply?.gate_reason, missingIn(data).join(' · '))),
    wire: data,
  };
}

/** Returns how many diamonds the member can use to apply. */
export async function readDiamonds(): Promise<number> {
  const wallet = await api.getCoinWallet().then(requireReply);
  return number(firstFilled(wallet.balance_earned, wallet.diamonds));
}
