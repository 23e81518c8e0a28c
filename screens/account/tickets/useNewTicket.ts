import { useRef } from 'react';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { pickImage } from '../../../member-frame/kit/media';
import { useAction } from '../../../member-frame/kit/useAction';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { bvAlert } from '../../../services/alert';
import { createTicket, type Draft, listTickets, type Ticket } from './tickets';

const EMPTY: Draft = { title: '', description: '', category: 'bug', priority: 'medium' };

const UNSURE =
  'We lost the connection and can’t tell yet whether your ticket arrived. Try again in a moment: it won’t be created twice.';

/** A ticket that is being written. It outlives its form, until the server has it. */
export function useNewTicket(known: readonly Ticket[], created: () => void) {
  const [draft, setDraft, forget] = useTyped(() => EMPTY);
  const sent = useRef<{ draft: Draft; before: readonly Ticket[] }>(undefined);

  const create = useOnce(
    async (wanted: Draft) => {
      sent.current = { draft: wanted, before: known };
      await createTicket(wanted);
      forget();
      return wanted;
    },
    async () => {
      const last = sent.current;
      const arrived = (await listTickets()).some(
        ({ id, subject, description }) =>
          subject === last?.draft.title &&
          description === last.draft.description &&
          !last.before.some((ticket) => ticket.id === id),
      );
      return arrived ? last?.draft : undefined;
    },
    UNSURE,
  );
  const submitting = useAction(create, {
    failure: 'Failed',
    alert: 'Error',
    done: ({ title, description }) => {
      const isWhole = title === draft.title.trim() && description === draft.description.trim();
      if (isWhole) setDraft(EMPTY);
      bvAlert(
        'Submitted',
        isWhole
          ? 'Your ticket has been created.'
          : 'Your ticket had arrived as you first wrote it. What you changed since is still in the form.',
      );
      created();
    },
  });
  const picking = useAction(
    async () => {
      const screenshot = await pickImage();
      if (screenshot) setDraft((now) => ({ ...now, screenshot }));
    },
    { alert: 'Not added' },
  );

  function submit() {
    const title = draft.title.trim();
    const description = draft.description.trim();
    if (!title) return bvAlert('Required', 'Please enter a title');
    if (!description) return bvAlert('Required', 'Please describe the issue');
    void submitting.run({ ...draft, title, description });
  }
  return {
    draft,
    change: (some: Partial<Draft>) => setDraft((now) => ({ ...now, ...some })),
    attach: picking.run,
    submit,
    busy: submitting.busy,
  };
}
