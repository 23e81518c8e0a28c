import { useLasting } from './useLasting';

const UNSURE =
  'We lost the connection and can’t tell yet whether your task was posted. Try again in a moment: it won’t be posted twice.';

interface Posted {
  id: number;
  name: string;
}

/**
 * Posts something for which money is held at once. `kind` says what; `list` gives all that the
 * member posted. Hands back what was posted: after a lost answer that can be the one before.
 */
export function usePostOnce<Task extends { name: string }>(
  kind: string,
  send: (task: Task) => Promise<unknown>,
  list: () => Promise<readonly Posted[]>,
): (task: Task) => Promise<Task> {
  const posting = useLasting<Task, Task, Posted>({
    kind: `post ${kind}`,
    send: async (task) => {
      await send(task);
      return task;
    },
    list,
    find: (task, fresh) => (fresh.some(({ name }) => name === task.name) ? task : undefined),
    unsure: UNSURE,
  });
  return posting.send;
}
