import { useRef } from 'react';
import { AccountChanged } from '../../api/account';
import { unanswered } from '../../services/unanswered';
import { mayBeDone } from '../../utils/failure';
import { useOnce, type Waiting } from './useOnce';

const UNSURE =
  'We lost the connection and can’t tell yet whether your task was posted. Try again in a moment: it won’t be posted twice.';

interface Posted {
  id: number;
  name: string;
}

interface Lost<Task> {
  task: Task;
  /** The ids of what stood there before. */
  before: readonly number[];
}

/**
 * Posts something for which money is held at once, so a lost answer must not lead to a second one,
 * also from a page that was opened anew. `kind` says what; `list` gives all that the member posted.
 * Hands back what was posted: after a lost answer that can be the one before.
 */
export function usePostOnce<Task extends { name: string }>(
  kind: string,
  send: (task: Task) => Promise<unknown>,
  list: () => Promise<readonly Posted[]>,
): (task: Task) => Promise<Task> {
  const name = unanswered.nameOf(`post ${kind}`);
  const before = useRef<readonly number[]>([]);
  const postOnce = useOnce(
    async (task: Task): Promise<Task> => {
      const earlier = lostAt<Task>(name);
      await unanswered.keep(name, { task, before: before.current });
      try {
        await send(task);
        return task;
      } catch (error) {
        const isRefused = !(mayBeDone(error) || error instanceof AccountChanged);
        if (isRefused) void unanswered.keep(name, earlier);
        throw error;
      }
    },
    async (task) => {
      const posted = await list();
      const isNew = ({ id, name }: Posted) => name === task.name && !before.current.includes(id);
      return posted.some(isNew) ? task : undefined;
    },
    UNSURE,
    placeOf<Task>(name),
  );
  return async (task) => {
    await unanswered.read();
    before.current = lostAt<Task>(name)?.before ?? (await list()).map(({ id }) => id);
    return postOnce(task);
  };
}

const lostAt = <Task>(name: string) => unanswered.store.get()[name] as Lost<Task> | undefined;

const placeOf = <Task>(name: string): Waiting<[Task]> => ({
  get current(): [Task] | undefined {
    const lost = lostAt<Task>(name);
    return lost && [lost.task];
  },
  set current(given) {
    const { before = [] } = lostAt<Task>(name) ?? {};
    void unanswered.keep(name, given && { task: given[0], before });
  },
});
