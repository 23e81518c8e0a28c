import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { pickImage } from '../../../member-frame/kit/media';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { createTicket, type Draft, listTickets } from './tickets';

const EMPTY: Draft = {
  title: '',
  description: '',
  category: 'bug',
  priority: 'medium',
  screenshot: undefined,
};

/** A ticket that is being written. It outlives its form, until the server has it. */
export function useNewTicket(created: () => void) {
  const [draft, change, forget] = useTyped(() => EMPTY);
  const submitting = useAction(createTicket, {
    failure: 'Failed',
    alert: 'Error',
    forget: ({ title, description }) => {
      // What was written since stays.
      if (draft.title.trim() !== title || draft.description.trim() !== description) return;
      forget();
      change(EMPTY);
    },
    once: {
      name: 'ticket',
      told: ({ title }) => [`your ticket “${title}”`, 'created'],
      look: listTickets,
      find: (fresh, ticket) =>
        fresh.some((one) => one.subject === ticket.title && one.description === ticket.description)
          ? ticket
          : undefined,
    },
    done: () => {
      bvAlert('Submitted', 'Your ticket has been created.');
      created();
    },
  });
  const picking = useAction(
    async () => {
      const screenshot = await pickImage();
      if (screenshot) change({ screenshot });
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
    change,
    attach: picking.run,
    submit,
    busy: submitting.busy,
  };
}
