/*
 * Recognises a post whose reply was lost by comparing lists of the member's posted tasks: one with
 * the sent name and an id that wasn't there before is taken to be the new task.
 */
import { useRef } from 'react';
import { api } from '../../api/backend';
import type { NewCommunityTask } from '../../api/routes/tasks';
import { useOnce } from '../../member-frame/kit/useOnce';
import { succeeded } from '../../utils/reply';
import { listPeerTasks } from './peerTask';

const UNSURE =
  'We lost the connection and can’t tell yet whether your task was posted. Try again in a moment: it won’t be posted twice.';

/** Posts a task. Its coins are held at once, so a lost answer must not lead to a second one. */
export function usePostOnce(): (task: NewCommunityTask) => Promise<object> {
  const before = useRef<Set<number>>(undefined);
  const sent = useRef('');
  const postOnce = useOnce(
    async (task: NewCommunityTask): Promise<object> => {
      sent.current = task.name;
      return api.createCommunityTask(task).then(succeeded);
    },
    async () => {
      const posted = await listPeerTasks('posted');
      return posted.find(({ id, name }) => name === sent.current && !before.current?.has(id));
    },
    UNSURE,
  );
  return async (task) => {
    // Only the first attempt takes this list. Taken again on a retry, it could already contain the
    // new task, which would then not be recognised.
    before.current ??= new Set((await listPeerTasks('posted')).map(({ id }) => id));
    const made = await postOnce(task);
    // Reached only after a success, so the next task starts from a fresh list.
    before.current = undefined;
    return made;
  };
}
