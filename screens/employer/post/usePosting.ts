import { useState } from 'react';
import { api } from '../../../api/backend';
import { SESSION_EXPIRED } from '../../../api/client';
import type { NewTask } from '../../../api/methods/tasks';
import { wordsOf } from '../../../member-frame/kit/errorText';
import { useAction } from '../../../member-frame/kit/useAction';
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
  const [posted, setPosted] = useState<NewTask>();
  const task = taskIn(form);
  const { busy, run } = useAction(send, {
    alert: 'Error',
    failure: 'Failed to post task',
    typed: [task],
    forget: onPosted,
    once: {
      name: 'paid task',
      told: ({ name }) => [`your task “${name}”`, 'posted'],
      look: listPostings,
      find: (fresh, asked) => (fresh.some(({ name }) => name === asked.name) ? asked : undefined),
    },
    refused(error) {
      if (!(error instanceof Refused && error.code === 'deposits_too_low')) return false;
      bvAlert('Not enough money', wordsOf(error, NOT_POSTED), [
        { text: 'Not now', style: 'cancel' },
        { text: 'Add money', onPress: onTopUp },
      ]);
      return true;
    },
    done(made) {
      setPosted(made);
      const { hold } = costsOf(made.per_activity_amount, made.funded_count);
      bvAlert(
        'Task Posted',
        `"${made.name}" has been posted with ${fmtWalletUSD(hold)} in escrow.`,
        [{ text: 'View My Postings', onPress: onShowPostings }],
      );
    },
  });
  return { busy, isPosted: sameContent(posted, task), run: () => void run(task) };
}

async function send(task: NewTask): Promise<NewTask> {
  const reply = await api.createTaskWithBudget(task).catch(perhapsPosted);
  if (reply?.success || reply?.task_id) return task;
  const refusal = refusalOf(reply);
  if (refusal === undefined) throw new Unanswered(NOT_POSTED);
  throw new Refused(text(reply?.error_code), refusal || NOT_POSTED);
}

/** A server in trouble may have taken the money before it failed; one that knows nobody has not. */
function perhapsPosted(error: unknown): never {
  const words = messageOf(error);
  throw words === SESSION_EXPIRED ? error : new Unanswered(words);
}
