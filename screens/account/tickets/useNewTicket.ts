import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { pickImage } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { bvAlert } from '@/services/alert';
import { createTicket, type Draft, listTickets, type Prefill } from './tickets';

const EMPTY_DRAFT = { title: '', description: '', category: 'bug', priority: 'medium' };

const NO_PICTURE: Pick<Draft, 'screenshot'> = { screenshot: undefined };

/** Adds another page's text to the ticket, without replacing what the member has written. */
function withPrefill(draft: typeof EMPTY_DRAFT, prefill: Prefill) {
  const { title, description } = draft;
  if (!title && !description) return prefill;
  if (description.includes(prefill.description)) return {};
  return { description: [description, prefill.description].filter(Boolean).join('\n\n') };
}

/** Holds a new ticket, and keeps it until the server has it, even if the member leaves the form. */
export function useNewTicket(prefill: Prefill | undefined, onCreated: () => void) {
  const [texts, change, , clearTexts] = useFormDraft('ticket', () => EMPTY_DRAFT, 'sent');
  useEffectWhen(
    Boolean(prefill),
    () => prefill && change((previous) => withPrefill(previous, prefill)),
  );
  // A screenshot may show anything, so it is never stored on the phone.
  const [{ screenshot }, attach, , detach] = useFormDraft('screenshot', () => NO_PICTURE);
  const draft: Draft = { ...texts, screenshot };
  const ticket = { ...draft, title: draft.title.trim(), description: draft.description.trim() };
  const submitting = useAction(createTicket, {
    failure: 'Failed',
    alert: 'Error',
    draft: {
      args: [ticket],
      forget: () => {
        clearTexts();
        detach();
      },
    },
    once: {
      name: 'ticket',
      describe: ({ title }) => [`your ticket “${title}”`, 'created'],
      list: listTickets,
      match: (freshTickets, sentDraft) =>
        freshTickets.some(
          (one) => one.subject === sentDraft.title && one.description === sentDraft.description,
        )
          ? sentDraft
          : undefined,
    },
    onDone: () => {
      bvAlert('Submitted', 'Your ticket has been created.');
      onCreated();
    },
  });
  const picking = useAction(
    async () => {
      const image = await pickImage();
      if (image) attach({ screenshot: image });
    },
    { alert: 'Not added' },
  );

  function submit() {
    if (!ticket.title) return bvAlert('Required', 'Please enter a title');
    if (!ticket.description) return bvAlert('Required', 'Please describe the issue');
    void submitting.run(ticket);
  }
  return {
    draft,
    change,
    attachScreenshot: picking.run,
    /** Don't submit the ticket yet, as the screenshot would be missing. */
    isAttaching: picking.busy,
    submit,
    busy: submitting.busy,
  };
}
