import { useEffectEvent } from 'react';
import { bvAlert } from '../../../services/alert';
import { Refused, type Reply } from '../../../utils/reply';
import { typedAddress } from '../../../utils/url';
import { type Arrival, arrivedIn, notTaken, readArrivals } from '../../data/tasks/activities';
import type { Once } from '../../kit/once';
import { useAction } from '../../kit/useAction';
import { BAD_LINK } from './badLink';

/** Work on a task as it is sent. */
export interface HandedIn {
  link: string;
  notes: string;
  /** Where an attached file lies. */
  file?: string;
}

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

interface Taken {
  sent: HandedIn;
}

/** A task takes one piece of work at a time, from whatever page. */
export const workOnce = (taskId: number): Once<[sent: HandedIn], Taken, Arrival> => ({
  name: `task work ${taskId}`,
  told: ({ link }) => [`your work (${link})`, 'handed in'],
  look: () => readArrivals(taskId),
  find: (fresh, sent) => arrivedIn(fresh, sent) && { sent },
});

/** Hands in work once. What was changed while that was on its way stays in the form. */
export function useHandIn({ taskId, send, refusal, taken, done, ...options }: Options) {
  const work = { ...options.work, link: typedAddress(options.work.link) };
  const isDealtWith = useEffectEvent(
    ({ link, notes, file }: HandedIn) =>
      !work.link || (link === work.link && notes === work.notes && file === work.file),
  );
  const sending = useAction(
    async (sent: HandedIn): Promise<Taken> => {
      const reply = await send(sent);
      const refused = notTaken(reply);
      if (refused?.isDraft) throw new Refused('', refused.error || BAD_LINK);
      if (refused) throw new Error(refused.error || refusal);
      return { sent };
    },
    {
      alert: { refused: 'Not submitted', failed: options.alert },
      failure: options.failure,
      once: workOnce(taskId),
      forget: ({ sent }) => {
        if (isDealtWith(sent)) taken();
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
