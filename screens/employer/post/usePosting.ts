import { useState } from 'react';
import { api } from '../../../api/backend';
import { SESSION_EXPIRED } from '../../../api/client';
import type { NewTask } from '../../../api/routes/tasks';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { useAction } from '../../../member-frame/kit/useAction';
import { usePostOnce } from '../../../member-frame/kit/usePostOnce';
import { bvAlert } from '../../../services/alert';
import { useMoney } from '../../../utils/currency';
import { messageOf, Unanswered } from '../../../utils/failure';
import { text } from '../../../utils/json';
import { Refused, refusalOf } from '../../../utils/reply';
import { sameContent } from '../../../utils/same';
import { listPostings } from '../postings';
import { costsOf, type TaskForm, taskIn } from './form';

const NOT_POSTED = 'Could not post task';

export interface Posting {
  busy: boolean;
  /** The form as it stands was posted: it must not be posted again. */
  isPosted: boolean;
  run: () => void;
}

export function usePosting(
  form: TaskForm,
  onPosted: () => void,
  onShowPostings: () => void,
  onTopUp: () => void,
): Posting {
  const { fmtWalletUSD } = useMoney();
  const [posted, setPosted] = useState<TaskForm>();
  const postOnce = usePostOnce('paid task', send, listPostings);
  const { busy, run } = useAction(
    async () => {
      const task = taskIn(form);
      const made = await postOnce(task).catch((error) => {
        if (!(error instanceof Refused && error.code === 'deposits_too_low')) throw error;
        tellFailure('Not enough money', error, NOT_POSTED, [
          { text: 'Not now', style: 'cancel' },
          { text: 'Add money', onPress: onTopUp },
        ]);
      });
      if (!made) return;
      // After a lost answer the task before may be the one that was posted.
      const isThis = sameContent(made, task);
      if (isThis) {
        setPosted(form);
        onPosted();
      }
      const title = isThis ? form.title : made.name;
      const { hold } = costsOf(made.per_activity_amount, made.funded_count);
      const rest = isThis ? '' : ' The task on this page has not been posted yet.';
      // Also tells whoever has left the page meanwhile.
      bvAlert(
        'Task Posted',
        `"${title}" has been posted with ${fmtWalletUSD(hold)} in escrow.${rest}`,
        [{ text: 'View My Postings', onPress: onShowPostings }],
      );
    },
    { alert: 'Error', failure: 'Failed to post task' },
  );
  return { busy, isPosted: sameContent(posted, form), run: () => void run() };
}

async function send(task: NewTask): Promise<void> {
  const reply = await api.createTaskWithBudget(task).catch(perhapsPosted);
  if (reply?.success || reply?.task_id) return;
  const refusal = refusalOf(reply);
  if (refusal === undefined) throw new Unanswered(NOT_POSTED);
  throw new Refused(text(reply?.error_code), refusal || NOT_POSTED);
}

/** A server in trouble may have taken the money before it failed; one that knows nobody has not. */
function perhapsPosted(error: unknown): never {
  const words = messageOf(error);
  throw words === SESSION_EXPIRED ? error : new Unanswered(words);
}
