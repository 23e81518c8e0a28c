import { useRef } from 'react';
import { useOnce } from './useOnce';

const UNSURE =
  'We lost the connection and can’t tell yet whether your task was posted. Try again in a moment: it won’t be posted twice.';

interface Posted {
  id: number;
  name: string;
}

/**
 * Posts something for which money is held at once, so a lost answer must not lead to a second one.
 * `list` gives all that the member posted. Hands back what was posted: after a lost answer that can
 * be the one before.
 */
export function usePostOnce<Task extends { name: string }>(
  send: (task: Task) => Promise<unknown>,
  list: () => Promise<readonly Posted[]>,
): (task: Task) => Promise<Task> {
  const before = useRef<Set<number>>(undefined);
  const postOnce = useOnce(
    async (task: Task): Promise<Task> => {
      await send(task);
      return task;
    },
    async (task) => {
      const posted = await list();
      const isNew = ({ id, name }: Posted) => name === task.name && !before.current?.has(id);
      return posted.some(isNew) ? task : undefined;
    },
    UNSURE,
  );
  return async (task) => {
    before.current ??= new Set((await list()).map(({ id }) => id));
    const made = await postOnce(task);
    before.current = undefined;
    return made;
  };
}
