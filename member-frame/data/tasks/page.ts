import { api } from '../../../api/backend';
import { count, countOr, flag, maybeCount, recordOf, words } from '../../../api/fields';
import { withoutMarkup } from '../../../utils/html';
import { filled, isRecord, number, present, text, type Wire } from '../../../utils/json';
import { answered } from '../../../utils/reply';
import { isLocked, missingIn } from './market';
import { readPlace } from './mine';
import { feeOf, payOn } from './pay';
import { TIER_CODES, TIERS, type Tier } from './tiers';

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
const toTaskPage = recordOf({
  id: count('id'),
  name: words(['name', 'title']),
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
  fee: feeOf,
  hasQuiz: ({ has_quiz }) => has_quiz !== false,
  turnaround: words('task_turnaround'),
  timeAllowed: words(['task_turnaround', 'work_duration'], '48 hours'),
  /** Its client reviews the work and pays it; else it is verified and paid at once. */
  isFunded: flag('is_escrow_funded'),
  applied: countOr('application_count', 0),
  /** 0 and below: as many as like. */
  spots: countOr(['max_participants', 'task_spots'], 0),
  closes: words('closes_in', 'Open'),
  isJob: ({ work_format }) => work_format === 'job',
  location: words('work_location'),
  region: words('eligibility_region'),
  /** "Tech badge"; empty when none is asked for. */
  badge: ({ badge_required: badge, badge_required_label: label, category }) =>
    badge && badge !== 'none' ? text(label) || `${text(category)} badge`.trim() : '',
  employerName: words('employer_name', 'Brivano'),
  employerTasks: words('employer_tasks_posted', '—'),
  /** Percent; none while the client has decided on nothing. */
  approvalRate: maybeCount('employer_approval_rate'),
  quizCategory: words('quiz_category_code', 'general'),
});

export type TaskPage = ReturnType<typeof toTaskPage>;

export interface TaskDetail {
  task: TaskPage;
  canApply: boolean;
  joined: boolean;
  /** How far a member who has joined has come, as far as that is known. */
  state: string;
  /** The member has applied and not finished the quiz: the fee may be paid. */
  isBegun: boolean;
  /** Why the member may not apply. */
  gateReason: string;
  /** As it came. */
  sent: Wire;
}

/** The task of a detail reply, which may be the task itself. A refusal is a failed load. */
export function taskIn(reply: Wire | null): Wire {
  const sent = answered(reply);
  return isRecord(sent.task) ? sent.task : sent;
}

export async function readTask(taskId: number): Promise<TaskDetail> {
  const [reply, place] = await Promise.all([
    api.getTaskDetail(taskId),
    readPlace(taskId).catch(() => null),
  ]);
  const sent = taskIn(reply);
  const task = toTaskPage(sent);
  const state = place?.labelled ?? '';
  const isBegun = state === 'qualifying';
  const isIn = Boolean(present(reply?.already_joined, place));
  // Without an envelope only the member's own tasks tell whether they have joined.
  const isSure = place !== null || !(isIn || sent === reply);
  // Nobody may pay for what the server didn't name, or for a task that they already work on.
  if (!task.id || !isSure) throw new Error('request_failed');
  return {
    task,
    canApply: isBegun || Boolean(present(reply?.can_participate, !place && !isLocked(sent))),
    joined: isIn && !isBegun && state !== 'rejected',
    state,
    isBegun,
    gateReason: text(present(reply?.gate_reason, missingIn(sent).join(' · '))),
    sent,
  };
}

/** The diamonds that a member can apply with. */
export async function readDiamonds(): Promise<number> {
  const wallet = await api.getCoinWallet().then(answered);
  return number(filled(wallet.balance_earned, wallet.diamonds));
}
