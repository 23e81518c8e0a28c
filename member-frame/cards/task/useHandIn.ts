import { useEffectEvent } from 'react';
import { bvAlert } from '../../../services/alert';
import { Refused, type Reply } from '../../../utils/reply';
import { typedAddress } from '../../../utils/url';
import {
  type Arrival,
  arrivedIn,
  notesOf,
  notTaken,
  readArrivals,
  type Work,
} from '../../data/tasks/activities';
import type { Once } from '../../kit/once';
import { useAction } from '../../kit/useAction';
import { BAD_LINK } from './badLink';

interface Options {
  taskId: number;
  /** What the form holds now. */
  work: Work;
  /** With the notes as they go out. */
  send: (work: Work) => Promise<Reply | null>;
  /** The title of a refusal, and its words when the server has none. */
  alert: string;
  refusal: string;
  failure?: string;
  /** The server has the work: its draft may go, whether or not the page still shows. */
  taken: () => void;
  /** Only on the page. */
  done: () => void;
}

interface Taken {
  sent: Work;
}

/** A task takes one piece of work at a time, from whatever page. */
export const workOnce = (taskId: number): Once<[sent: Work], Taken, Arrival> => ({
  name: `task work ${taskId}`,
  told: ({ link }) => [`your work (${link})`, 'submitted'],
  look: () => readArrivals(taskId),
  find: (fresh, sent) => arrivedIn(fresh, sent) && { sent },
});

/** Hands in work once. What was changed while that was on its way stays in the form. */
export function useHandIn({ taskId, send, refusal, taken, done, ...options }: Options) {
  const work = { ...options.work, link: typedAddress(options.work.link) };
  const isDealtWith = useEffectEvent(
    ({ link, notes, file }: Work) =>
      !work.link || (link === work.link && notes === work.notes && file === work.file),
  );
  const sending = useAction(
    async (sent: Work): Promise<Taken> => {
      const reply = await send({ ...sent, notes: notesOf(sent) });
      const refused = notTaken(reply);
      if (refused?.isDraft) throw new Refused('', refused.error || BAD_LINK);
      if (refused) throw new Error(refused.error || refusal);
      return { sent };
    },
    {
      alert: { refused: 'Not submitted', failed: options.alert },
      failure: options.failure,
      once: workOnce(taskId),
      typed: {
        now: [],
        forget: ({ sent }) => {
          if (isDealtWith(sent)) taken();
        },
      },
      done({ sent }) {
        if (isDealtWith(sent)) done();
        else {
          const words = `Your work arrived with this link: ${sent.link}\n\nWhat you changed since then was not sent.`;
          bvAlert('Submitted already', words);
        }
      },
    },
  );
  return { busy: sending.busy, run: () => sending.run(work) };
}
