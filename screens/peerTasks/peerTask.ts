import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { taskLooks } from '@/member-frame/cards/task/states';
import { rowsIn } from '@/member-frame/data/unwrap';
import { colors } from '@/theme/colors';
import { isRecord, records } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { withSpaces } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';

/** A task that one member pays another for, in diamonds. */
export const toPeerTask = recordOf({
  id: numberFrom('id'),
  name: textFrom(['name', 'title']),
  description: textFrom('description'),
  coins: numberFrom('coin_reward'),
  type: (wire) => withSpaces(textFrom('task_type')(wire)),
  state: textFrom('state'),
  escrow: textFrom('escrow_state'),
  posterName: textFrom('poster_name'),
  helperName: textFrom('helper_name'),
  deadline: textFrom('deadline'),
  isPoster: flag('is_poster'),
  isHelper: flag('is_helper'),
  hasApplied: flag('user_applied'),
});

export type PeerTask = ReturnType<typeof toPeerTask>;

const toApplication = recordOf({
  id: numberFrom('id'),
  name: textFrom('user_name'),
  message: textFrom('message'),
  date: textFrom('date'),
});

export type Application = ReturnType<typeof toApplication>;

export const listPeerTasks = async (tab: string): Promise<PeerTask[]> =>
  rowsIn(await api.getCommunityTasks(tab), 'tasks').map(toPeerTask);

/** Returns `null` if the task doesn't exist or the member can't see it. */
export async function readPeerTask(id: number) {
  const { task, applications } = await api.getCommunityTaskDetail(id).then(requireSuccess);
  if (!isRecord(task)) return null;
  return { task: toPeerTask(task), applications: records(applications).map(toApplication) };
}

export const stateLook = taskLooks('draft', {
  open: { label: 'Open', tone: 'good' },
  assigned: { label: 'Assigned', tone: colors.blueVal },
  in_progress: { label: 'In Progress', tone: colors.cyan },
  submitted: { label: 'Submitted', tone: 'warn' },
  completed: { label: 'Completed', tone: 'good' },
  cancelled: { label: 'Cancelled', tone: 'bad' },
  disputed: { label: 'Disputed', tone: colors.orange },
});

const NOT_HELD: { text: string; color: string } = { text: 'Not escrowed', color: colors.text3 };

const ESCROW: Readonly<Record<string, typeof NOT_HELD | undefined>> = {
  held: { text: 'Coins held in escrow', color: colors.goldVal },
  released: { text: 'Released to helper', color: colors.greenVal },
  refunded: { text: 'Refunded to poster', color: colors.blueVal },
};

/** Returns the text and colour that say where the task's diamonds are. */
export const escrowLook = (escrow: string): typeof NOT_HELD => lookUp(ESCROW, escrow) ?? NOT_HELD;

export type Rights = ReturnType<typeof rightsFor>;

/** Returns what the member can do with a task now. The server may still refuse. */
export function rightsFor({ state, isPoster, isHelper, hasApplied }: PeerTask) {
  const isUnderWay = state === 'in_progress' || state === 'submitted';
  return {
    canApply: state === 'open' && !isPoster && !isHelper && !hasApplied,
    // The poster decides when the work is done, so they can also approve it before it is submitted.
    canApprove: isUnderWay && isPoster,
    canDispute: isUnderWay && (isPoster || isHelper),
    canCancel: isPoster && (state === 'draft' || state === 'open'),
  };
}
