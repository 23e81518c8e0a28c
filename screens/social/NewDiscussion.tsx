/*
 * Lets a member write a discussion with a category, a title and details, and posts it. The form
 * hook owns the values and the busy state, and the inputs are bound to it by field name. On submit
 * the values are checked, turned into a request and sent. After a success an alert appears, and
 * its button leads back to the previous page.
 */
import { api } from '@/api/backend';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvAlert } from '@/services/alert';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { requireReply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { CATEGORIES, listDiscussions } from './discussions/records';

/**
 * The alerts in `check` spell these numbers out, so change both together.
 */
const MIN_LENGTH = { title: 5, details: 10 };

/**
 * The cast types the category as a plain string, so the form can hold any entry of the list and
 * not just the first one's type.
 */
const EMPTY = { category: CATEGORIES[0] as string, title: '', details: '' };

export default function NewDiscussionScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const form = useForm({
    name: 'discussion',
    lifetime: 'sent',
    whenSent: 'empty',
    initial: EMPTY,
    // The title is tested first, so one alert appears at a time: “Help” has 4 characters and gives
    // the title error even if the details are too short as well. When both are long enough the
    // result is false, meaning no error.
    check: ({ title, details }) =>
      (title.length < MIN_LENGTH.title && ['Error', 'Title must be at least 5 characters']) ||
      (details.length < MIN_LENGTH.details && ['Error', 'Details must be at least 10 characters']),
    // The title is called "name" in requests that phones have stored.
    request: ({ title, details, category }) => ({ name: title, details, category }),
    // A thread id in the reply is enough to count as posted. A reply without one still has to pass
    // `requireSuccess`.
    send: async ({ name, details, category }) => {
      const reply = requireReply(await api.createDiscussion(name, details, undefined, category));
      return reply.thread_id ? reply : requireSuccess(reply);
    },
    alert: 'Error',
    failure: 'Failed to create discussion',
    once: {
      name: 'discussion',
      describe: ({ name }) => [`your discussion “${name}”`, 'posted'],
      list: () => listDiscussions('new'),
      // The request's `name` and an entry's `title` are the same text under two names. A match
      // gives an empty object, which is truthy, and no match gives undefined.
      match: (newEntries, { name }) =>
        newEntries.some(({ title }) => title === name) ? {} : undefined,
    },
    // Going back waits for the OK button, so the page stays behind the alert until then.
    onDone: () =>
      bvAlert('Posted!', 'Your discussion has been created.', [{ text: 'OK', onPress: onBack }]),
  });

  return (
    <MintPage
      title="New discussion"
      onBack={onBack}
      footer={<Button title="Post discussion" busy={form.busy} onPress={form.submit} />}
    >
      <PillSelector
        label="Category"
        options={CATEGORIES.map((name) => ({ key: name, label: name }))}
        {...form.field('category')}
      />
      <Field
        label="Title"
        placeholder="What's your question?"
        maxLength={MAX_LENGTHS.line}
        {...form.text('title')}
      />
      <Field
        label="Details"
        placeholder="Share what you've tried and what you're stuck on..."
        multiline
        maxLength={MAX_LENGTHS.text}
        {...form.text('details')}
      />
    </MintPage>
  );
}
