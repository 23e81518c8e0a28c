import { useEffectEvent } from 'react';
import {
  type Arrival,
  findArrival,
  notesOf,
  readArrivals,
  type Work,
  workRefusalIn,
} from '@/member-frame/data/tasks/activities';
import type { Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { Refused, type Reply } from '@/utils/reply';
import { withScheme } from '@/utils/url';
import { BAD_LINK } from './badLink';

interface Options {
  taskId: number;
  /** The current content of the form. */
  work: Work;
  /** Sends the work. Its notes come from `notesOf`. */
  send: (work: Work) => Promise<Reply | null>;
  /** The title of a refusal, and its message if the server sends none. */
  alert: string;
  refusal: string;
  failure?: string;
  /**
   * Called when the server has the work, even if the member has left the page. Deletes the draft.
   */
  forgetDraft: () => void;
  /** Called only if the member is still on the page. */
  onDone: () => void;
}

interface Submission {
  submittedWork: Work;
}

/**
 * For the `once` of submitted work. Only one piece of work is submitted for a task at a time, on
 * all pages together.
 */
export const workOnce = (taskId: number): Once<[work: Work], Submission, Arrival> => ({
  name: `task work ${taskId}`,
  describe: ({ link }) => [`your work (${link})`, 'submitted'],
  list: () => readArrivals(taskId),
  match: (newEntries, work) => findArrival(newEntries, work) && { submittedWork: work },
});

/** Submits work only once. What the member changes in the form during the request stays there. */
export function useSubmitWork({ taskId, send, refusal, forgetDraft, onDone, ...options }: Options) {
  const work = { ...options.work, link: withScheme(options.work.link) };
  const isFormUnchanged = useEffectEvent(
    ({ link, notes, file }: Work) =>
      !work.link || (link === work.link && notes === work.notes && file === work.file),
  );
  const sending = useAction(
    async (newWork: Work): Promise<Submission> => {
      const reply = await send({ ...newWork, notes: notesOf(newWork) });
      const workRefusal = workRefusalIn(reply);
      if (workRefusal?.isLinkRefused) throw new Refused('', workRefusal.error || BAD_LINK);
      if (workRefusal) throw new Error(workRefusal.error || refusal);
      return { submittedWork: newWork };
    },
    {
      alert: { refused: 'Not submitted', failed: options.alert },
      failure: options.failure,
      once: workOnce(taskId),
      draft: {
        args: [],
        forget: ({ submittedWork }) => {
          if (isFormUnchanged(submittedWork)) forgetDraft();
        },
      },
      onDone({ submittedWork }) {
        if (isFormUnchanged(submittedWork)) onDone();
        else {
          const message = `Your work arrived with this link: ${submittedWork.link}\n\nWhat you changed since then was not sent.`;
          bvAlert('Already submitted', message);
        }
      },
    },
  );
  return { busy: sending.busy, run: () => sending.run(work) };
}
