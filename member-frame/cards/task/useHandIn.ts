import { useEffectEvent } from 'react';
import { bvAlert } from '../../../services/alert';
import { text } from '../../../utils/json';
import type { Reply } from '../../../utils/reply';
import { sameContent } from '../../../utils/same';
import { typedAddress } from '../../../utils/url';
import { notTaken, readHistory } from '../../data/tasks/activities';
import { type Action, useAction } from '../../kit/useAction';
import { BAD_LINK } from './badLink';
import { taskLooks } from './states';

/** Work on a task as it is sent. */
interface HandedIn {
  link: string;
  notes: string;
  /** Where an attached file lies. */
  file?: string;
}

const lookOf = taskLooks('submitted');

interface Options {
  taskId: number;
  /** What the form holds now. */
  work: HandedIn;
  send: (work: HandedIn) => Promise<Reply | null>;
  /** The title of a refusal, and its words when the server has none. */
  alert: string;
  refusal: string;
  failure?: string;
  /** The server has the work: its draft may go, whether or not the page still shows. */
  taken: () => void;
  /** Only on the page. */
  done: () => void;
}

/**
 * Hands in work. After a lost answer it is looked for; when it had arrived and its link was corrected
 * meanwhile, the member is told and the correction stays in the form.
 */
export function useHandIn(options: Options): Omit<Action<[]>, 'lost' | 'sending'> {
  const { taskId, send, refusal, taken, done } = options;
  const work = { ...options.work, link: typedAddress(options.work.link) };

  // An answer can take its time, and the member goes on writing meanwhile.
  const isAsSent = useEffectEvent(
    (sent: HandedIn, to: number) => to !== taskId || sameContent(sent, work),
  );

  function take(sent: HandedIn): { isThis: boolean } {
    const isThis = isAsSent(sent, taskId);
    if (isThis) taken();
    else {
      const words = `Your work arrived with this link: ${sent.link}\n\nWhat you changed since then was not sent.`;
      bvAlert('Submitted already', words);
    }
    return { isThis };
  }

  const sending = useAction(
    async (sent: HandedIn) => {
      const reply = await send(sent);
      const refused = notTaken(reply);
      if (!refused && reply?.handed_in_before) {
        const { label } = lookOf(text(reply.activity_state));
        bvAlert('You handed this in before', `Nothing new was sent. It is marked “${label}”.`);
        return { isThis: false };
      }
      if (!refused) return take(sent);
      if (!refused.isDraft) throw new Error(refused.error || refusal);
      bvAlert('Not submitted', refused.error || BAD_LINK);
      return { isThis: false };
    },
    {
      alert: options.alert,
      failure: options.failure,
      find: async (sent) => {
        // The same link again only adds to the work: notes, a screenshot.
        if (sent.link === work.link && !sameContent(sent, work)) return undefined;
        return (await hasArrived(taskId, sent.link)) ? take(sent) : undefined;
      },
      done: ({ isThis }) => isThis && done(),
    },
  );
  return { ...sending, run: () => sending.run(work) };
}

async function hasArrived(taskId: number, link: string): Promise<boolean> {
  const history = await readHistory(taskId);
  return history.some(
    ({ proofUrl, state }) =>
      proofUrl === link.trim() && state !== 'revision' && state !== 'rejected',
  );
}
