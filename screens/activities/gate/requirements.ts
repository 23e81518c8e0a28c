/*
 * Turns a server record into a GateTask and works out its three requirements from the member's
 * gate status. GateView lists them in this order and names the first unmet one as missing, so the
 * order matters.
 */
import { numberFrom, recordOf, textFrom } from '@/api/fields';
import { type TaskGateStatus, toTaskGateStatus } from '@/member-frame/data/tasks/gate';
import { feeOf } from '@/member-frame/data/tasks/pay';
import type { IconName } from '@/platform/Icon';

export const toGateTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title'], 'Task'),
  tier: textFrom(['gate_tier', 'tier_label'], 'Starter'),
  /** In diamonds. */
  fee: feeOf,
});

export type GateTask = ReturnType<typeof toGateTask>;

export interface Requirement {
  icon: IconName;
  title: string;
  text: string;
  /** Shown on the right. */
  note: string;
  isMet: boolean;
}

/**
 * The lowest score that is enough: 60 meets the requirement, 59 doesn't.
 */
const MIN_RELIABILITY = 60;
/**
 * Affects only the wording, from 80 upwards; isMet doesn't depend on it.
 */
const EXCELLENT = 80;

/**
 * Returns the requirements of a task. If the member's status is unknown, assumes that they have no
 * diamonds.
 */
export function requirementsFor(task: GateTask, status: TaskGateStatus | undefined): Requirement[] {
  // Holding exactly the fee is enough: 5 diamonds meet a fee of 5, and a free task needs no
  // diamonds.
  const { diamonds, hasBadge, reliability } = status ?? toTaskGateStatus({});
  const praise = reliability >= EXCELLENT ? 'Excellent' : 'Good';
  return [
    {
      icon: 'diamond-outline',
      title: task.fee > 0 ? `${task.fee} Diamonds` : 'Diamonds',
      text: 'Non-refundable · earned coins only',
      note: task.fee > 0 ? `-${task.fee}` : 'Paid',
      isMet: diamonds >= task.fee,
    },
    {
      icon: 'ribbon-outline',
      title: `${task.tier} badge`,
      text: hasBadge ? 'Verified ✓' : 'Not yet earned',
      note: hasBadge ? 'Held' : 'Missing',
      isMet: hasBadge,
    },
    {
      icon: 'bar-chart-outline',
      title: 'Reliability score',
      text: `${reliability} · ${praise}`,
      note: 'OK',
      isMet: reliability >= MIN_RELIABILITY,
    },
  ];
}
