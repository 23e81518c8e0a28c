import { api } from '../../api/backend';
import { Button } from '../../member-frame/kit';
import { Field } from '../../member-frame/kit/forms/Field';
import { PillSelector } from '../../member-frame/kit/forms/PillSelector';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { MAX_LENGTHS } from '../../utils/maxLengths';
import { requireReply, requireSuccess } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { CATEGORIES, listDiscussions } from './discussions/records';

const MIN_LENGTH = { title: 5, details: 10 };

const EMPTY = { category: CATEGORIES[0] as string, title: '', details: '' };

interface Draft {
  /** The title. */
  name: string;
  details: string;
  category: string;
}

export default function NewDiscussionScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [form, change, , clearForm] = useFormDraft('discussion', () => EMPTY, 'sent');
  const name = form.title.trim();
  const details = form.details.trim();
  const draft = { name, details, category: form.category };
  const posting = useAction(createDiscussion, {
    alert: 'Error',
    failure: 'Failed to create discussion',
    draft: { args: [draft], forget: clearForm },
    once: {
      name: 'discussion',
      describe: (sentDraft) => [`your discussion “${sentDraft.name}”`, 'posted'],
      list: () => listDiscussions('new'),
      match: (newEntries, sentDraft) =>
        newEntries.some(({ title }) => title === sentDraft.name) ? {} : undefined,
    },
    onDone: () =>
      bvAlert('Posted!', 'Your discussion has been created.', [{ text: 'OK', onPress: onBack }]),
  });

  function submit(): void {
    const problem =
      (name.length < MIN_LENGTH.title && 'Title must be at least 5 characters') ||
      (details.length < MIN_LENGTH.details && 'Details must be at least 10 characters');
    if (problem) bvAlert('Error', problem);
    else void posting.run(draft);
  }

  return (
    <MintPage
      title="New discussion"
      onBack={onBack}
      footer={<Button title="Post discussion" busy={posting.busy} onPress={submit} />}
    >
      <PillSelector
        label="Category"
        options={CATEGORIES.map((name) => ({ key: name, label: name }))}
        value={form.category}
        onChange={(category) => change({ category })}
      />
      <Field
        label="Title"
        placeholder="What's your question?"
        maxLength={MAX_LENGTHS.line}
        value={form.title}
        onChangeText={(title) => change({ title })}
      />
      <Field
        label="Details"
        placeholder="Share what you've tried and what you're stuck on..."
        multiline
        maxLength={MAX_LENGTHS.text}
        value={form.details}
        onChangeText={(details) => change({ details })}
      />
    </MintPage>
  );
}

async function createDiscussion({ name, details, category }: Draft): Promise<object> {
  const reply = requireReply(await api.createDiscussion(name, details, undefined, category));
  return reply.thread_id ? reply : requireSuccess(reply);
}
