import { api } from '@/api/backend';
import { flag, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { withoutMarkup } from '@/utils/html';
import { firstFilled, number, record, records, text, type Wire } from '@/utils/json';
import { requireReply, throwIfRefused } from '@/utils/reply';
import { dueOf, toTaskParticipant } from './mine';
import { payOn } from './pay';

const toRoomStep = recordOf({
  key: textFrom('key'),
  label: textFrom('label'),
  sub: textFrom('sub'),
  done: flag('done'),
  active: flag('active'),
});

const toRoomTexts = recordOf({
  name: textFrom(['name', 'title']),
  employerName: textFrom('employer_name', 'Employer'),
  employerId: numberOr('employer_id', 0),
  turnaround: textFrom('turnaround', '48h'),
  category: textFrom('category'),
});

/**
 * Returns the task room, where the member works on a task. The room's own data takes precedence
 * over the task's.
 */
export function taskRoomOf(room: Wire, task: Wire, row: Wire) {
  const roomValues = Object.fromEntries(Object.entries(room).filter(([, value]) => value));
  const state = text(firstFilled(row.state, row.status, row.stage));
  return {
    ...toRoomTexts({ ...task, ...roomValues }),
    isKnown: [room, task, row].some((data) =>
      Boolean(firstFilled(data.name, data.title, data.task_name)),
    ),
    name: text(firstFilled(room.name, task.name, task.title, row.name), 'Task'),
    tierLabel: text(firstFilled(room.tier_label, task.gate_tier, task.tier_label), 'Starter'),
    reward: number(firstFilled(room.reward, payOn.room(task))),
    description: withoutMarkup(text(task.description)),
    /** When the work is due, or "" if the server doesn't say. */
    dueText: dueOf(toTaskParticipant(row)),
    steps: records(room.steps).map(toRoomStep),
    /** The pay is held, unless the server says otherwise. */
    isFunded: task.is_escrow_funded !== false,
    /** The work was rejected, and the member can't submit it again. */
    isOver: state === 'rejected',
    isPaid: state === 'paid',
    /** The member may be able to submit work. */
    takesWork: state !== 'paid' && state !== 'completed' && task.can_submit !== false,
  };
}

export type TaskRoom = ReturnType<typeof taskRoomOf>;

const toTaskTodo = recordOf({ id: numberFrom('id'), text: textFrom('text'), done: flag('done') });

export type TaskTodo = ReturnType<typeof toTaskTodo>;

/** Returns the member's checklist for a task, or an empty list. */
export async function readTodos(taskId: number): Promise<TaskTodo[]> {
  const params = { task_id: taskId, action: 'get' };
  const reply = requireReply(await api.read('/api/tasks/todos', params));
  return records(record(reply).todos).map(toTaskTodo);
}

/** Replaces the whole checklist. */
export const saveTodos = (taskId: number, todos: readonly TaskTodo[]) =>
  api.call('/api/tasks/todos', { task_id: taskId, action: 'save', todos }).then(throwIfRefused);
