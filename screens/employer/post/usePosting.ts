/*
 * Connects the form for a paid task to the request that posts it. The form turns its fields into a
 * `NewTask`, `postTask` sends it, and the result is either that same task or one of three errors:
 * expired session, refused or unconfirmed. The kind of error matters, because an unconfirmed post
 * may have taken money and must not simply be sent again.
 */
import { useState } from 'react';
import { SessionExpired } from '@/api/account';
import { api } from '@/api/backend';
import type { NewTask } from '@/api/methods/tasks';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { listPostings } from '@/screens/employer/postings';
import { bvAlert } from '@/services/alert';
import { useMoney } from '@/utils/currency';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { record } from '@/utils/json';
import { Refused, refusalOf } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { costsOf, EMPTY_FORM, taskIn } from './form';

const NOT_POSTED = 'Could not post task';

export function usePosting(go: Navigate) {
  const { fmtWalletUSD } = useMoney();
  const [postedTask, setPostedTask] = useState<NewTask>();
  const form = useForm({
    name: 'paid task',
    lifetime: 'sent',
    initial: EMPTY_FORM,
    request: taskIn,
    send: postTask,
    alert: 'Error',
    failure: 'Failed to post task',
    once: {
      name: 'paid task',
      describe: ({ name }) => [`your task “${name}”`, 'posted'],
      list: listPostings,
      // Returns the draft, not the list entry, because `onDone` needs the draft's amounts to
      // compute the hold.
      match: (newEntries, draft) =>
        newEntries.some(({ name }) => name === draft.name) ? draft : undefined,
    },
    onFailure: (error, [draft]) => offerTopUpIfShort(error, holdOf(draft), go),
    onDone(newTask) {
      setPostedTask(newTask);
      bvAlert(
        'Task Posted',
        `"${newTask.name}" has been posted with ${fmtWalletUSD(holdOf(newTask))} in escrow.`,
        [{ text: 'View My Postings', onPress: () => go('my-postings') }],
      );
    },
  });
  // Compares contents instead of keeping a flag, so editing the form after posting makes this
  // false again.
  return { form, isPosted: sameContent(postedTask, form.request) };
}

const holdOf = ({ per_activity_amount, funded_count }: NewTask): number =>
  costsOf(per_activity_amount, funded_count).hold;

async function postTask(task: NewTask): Promise<NewTask> {
  const reply = await api.createTaskWithBudget(task).catch(throwUnconfirmed);
  // Either field is enough to count as posted. The reply isn't returned, since `onDone` needs the
  // name and amounts that were sent.
  if (reply?.success || reply?.task_id) return task;
  const refusal = refusalOf(reply);
  // A reply that shows neither success nor a refusal leaves the outcome open. An empty refusal is
  // still a refusal, and gets the general text below.
  if (refusal === undefined) throw new Unconfirmed(NOT_POSTED);
  throw new Refused('', refusal || NOT_POSTED, record(reply));
}

/**
 * A failed request may have taken the money. Only an expired session means that nothing was posted.
 */
function throwUnconfirmed(error: unknown): never {
  throw error instanceof SessionExpired ? error : new Unconfirmed(messageOf(error));
}
