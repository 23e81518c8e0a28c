import { api } from '../../../api/backend';
import { count, countOr, flag, maybeCount, recordOf, words } from '../../../api/fields';
import { withoutMarkup } from '../../../utils/html';
import { filled, isRecord, number, present, text, type Wire } from '../../../utils/json';
import { answered } from '../../../utils/reply';
import { payOn } from './pay';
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
  /** The fee is for a day of such tasks, and this day is paid. */
  isDayPaid: flag('day_paid'),
  hasQuiz: ({ has_quiz }) => has_quiz !== false,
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
  /** "Tech badge"; empty when none is asked for. */
  badge: ({ badge_required: badge, badge_required_label: label, category }) =>
    badge && badge !== 'none' ? text(label) || `${text(category)} badge`.trim() : '',
  employerName: words('employer_name', 'Brivano'),
  employerTasks: words('employer_tasks_posted', '—'),
  /** Percent; none while the client has decided on nothing. */
  approvalRate: maybeCount('employer_approval_rate'),
  /** Nobody looks at the work: it is paid at once. */
  isAutomatic: flag('is_automatic'),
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
  /** As it came. */
  sent: Wire;
}

/** The task of a detail reply, which may be the task itself. A refusal is a failed load. */
export function taskIn(reply: Wire | null): Wire {
  const sent = answered(reply);
  return isRecord(sent.task) ? sent.task : sent;
}

export async function readTask(taskId: number | string): Promise<TaskDetail> {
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
    sent,
  };
}

/** The diamonds that a member can apply with. */
export async function readDiamonds(): Promise<number> {
  const wallet = await api.getCoinWallet().then(answered);
  return number(filled(wallet.balance_earned, wallet.diamonds));
}
