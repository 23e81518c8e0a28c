/*
 * Loads a quiz of the member together with the categories, and lets the member change its details
 * or delete it. The outer screen handles a missing id, the loading and its failure, and shows the
 * form only once there is data, so the form can take its first values from it. Saving reads the
 * quiz again and puts the member's input on top of the fresh values. Deleting has a check of its
 * own that finds out what happened if the reply is lost.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { type OwnQuiz, readOwnQuiz } from '@/member-frame/data/ownQuiz';
import { LEVELS } from '@/member-frame/data/quizDrafts';
import { type QuizCategory, readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Async, Button, EmptyState, Section } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import { Refused, type Reply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * The questions can't be edited here, so a few are enough to recognise the quiz.
 */
const SHOWN_QUESTIONS = 5;

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Changes a quiz that the member has created. */
export default function EditQuizScreen({ params, onNavigate, onBack }: Props) {
  // Accepts both spellings of the parameter. Without a usable id this is falsy, and the page shows
  // the empty state.
  const id = number(params.configId) || number(params.config_id);
  const load = useAsync(
    async () => {
      if (!id) return undefined;
      // The two readings run at the same time, but only the quiz is essential. If the categories
      // fail, the list is empty and the rest can still be edited, while a failure of the quiz
      // makes the whole loading fail.
      const [quiz, categories] = await Promise.all([
        readOwnQuiz(id),
        readQuizCategories().catch(() => []),
      ]);
      return { quiz, categories };
    },
    [id],
    { neverAgain: true },
  );
  if (load.data) {
    // The key gives each quiz a form of its own, so values typed for one id can't end up in
    // another.
    return <Form key={id} id={id} {...load.data} onNavigate={onNavigate} onBack={onBack} />;
  }
  // Reached only without data, so the child of Async has nothing to show.
  return (
    <MintPage backLabel="‹ Edit Quiz" onBack={onBack}>
      {id ? (
        <Async
          load={load}
          loadingText="Loading quiz..."
          failure={{ text: toMemberText(load.error, 'Network error') }}
        >
          {() => null}
        </Async>
      ) : (
        <EmptyState
          emoji="😔"
          title="No quiz selected"
          action={<Button title="Go Back" onPress={onBack} />}
        />
      )}
    </MintPage>
  );
}

interface FormProps extends Omit<Props, 'params'> {
  id: number;
  quiz: OwnQuiz;
  categories: QuizCategory[];
}

/**
 * Used for the first values of the form and for rebasing, so both sides have the same fields. The
 * quiz calls its title name.
 */
const valuesOf = ({ name, description, categoryId, difficulty }: OwnQuiz) => ({
  title: name,
  description,
  categoryId,
  difficulty,
});

function Form({ id, quiz, categories, onNavigate: go, onBack }: FormProps) {
  const { isPublished, questions } = quiz;
  const rebase = useRebasedValues(quiz, valuesOf);
  const form = useForm({
    name: 'your quiz',
    initial: valuesOf(quiz),
    // Gives false for a filled title, which means no problem. The other fields aren't checked
    // here.
    check: ({ title }) => ({ title: !title && 'Title is required' }),
    async send(input) {
      // The member may have changed the rest on another phone.
      const { categoryId, ...values } = rebase(await readOwnQuiz(id), input);
      // The server expects category_id, so this field is taken out and renamed, while the others
      // keep their names.
      return requireSuccess(await api.editQuiz(id, { ...values, category_id: categoryId }));
    },
    failure: 'Failed to save',
    onDone: ({ message }) => alertThen('Saved', text(message) || 'Quiz updated', onBack),
  });
  // Runs only after the confirmation in askToDelete. The page offers the link only for a quiz that
  // isn't published.
  const deleting = useAction(async () => requireSuccess(await api.deleteQuiz(id)), {
    alert: 'Error',
    failure: 'Could not delete',
    once: {
      name: `deleted quiz ${id}`,
      describe: () => ['your quiz', 'deleted'],
      // Answers whether the deletion went through when its reply is lost, so the member doesn't
      // get an error for a quiz that is gone.
      check: () => findDeleted(id),
    },
    onDone: ({ message }) =>
      alertThen('Deleted', text(message) || 'Quiz removed', () => go('my-quizzes')),
  });
  const askToDelete = () =>
    bvAlert('Delete Quiz?', 'This cannot be undone.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: deleting.run },
    ]);
  // With 8 questions this is 3. With 4 it is -1, and the line about more questions is left out.
  const hiddenCount = questions.length - SHOWN_QUESTIONS;
  const leave = useLeave(form.isChanged, onBack, { form: form.name });
  return (
    <MintPage
      backLabel="‹ Edit Quiz"
      onBack={leave}
      scrollRef={form.scrollRef}
      right={
        !isPublished && (
          <TextLink
            danger
            title={deleting.busy ? 'Deleting...' : 'Delete'}
            disabled={deleting.busy}
            onPress={askToDelete}
          />
        )
      }
      footer={<Button title="Save Changes" busy={form.busy} onPress={form.submit} />}
    >
      <Text style={[styles.badge, isPublished && styles.published]}>
        {isPublished ? 'Published' : 'Draft — Pending Review'}
      </Text>
      <Field label="Title" required placeholder="Quiz title" {...form.text('title')} />
      <Field
        label="Description"
        placeholder="Description..."
        multiline
        {...form.text('description')}
      />
      <Text style={styles.label}>Category</Text>
      <Chips
        value={`${form.values.categoryId}`}
        options={categories.map((category) => ({ key: `${category.id}`, label: category.name }))}
        onChange={(key) => form.change({ categoryId: Number(key) })}
      />
      <Text style={styles.label}>Difficulty</Text>
      <Tabs
        value={form.values.difficulty}
        options={LEVELS}
        onChange={(key) => form.change({ difficulty: key })}
      />
      {questions.length > 0 && (
        <Section title={`Questions (${questions.length})`}>
          {questions.slice(0, SHOWN_QUESTIONS).map((question, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: questions keep their order
            <Text key={index} numberOfLines={2} style={styles.question}>
              <Text style={styles.number}>{`Q${index + 1}  `}</Text>
              {question}
            </Text>
          ))}
          {hiddenCount > 0 && <Text style={styles.more}>{`+ ${hiddenCount} more questions`}</Text>}
        </Section>
      )}
      {form.problem && (
        <InSight>
          <LiveRegionText urgent style={styles.problem}>
            {form.problem}
          </LiveRegionText>
        </InSight>
      )}
    </MintPage>
  );
}

/** Finds out whether a quiz was deleted: the server then refuses to send it. */
async function findDeleted(id: number): Promise<Reply | typeof NOTHING_DONE> {
  try {
    // A successful reply means that the quiz still exists, so the deletion did nothing.
    requireSuccess(await api.getQuizDetail(id));
    return NOTHING_DONE;
  } catch (error) {
    // Only a refusal by the server counts as deleted. The result looks like a normal reply, but
    // has no message, so onDone uses its own text.
    if (error instanceof Refused) return { success: true };
    // Other errors, such as a lost connection, say nothing about the quiz. Treating them as a
    // deletion could report one that never happened.
    throw error;
  }
}

/** Continues however the member closes the alert. */
const alertThen = (title: string, message: string, next: () => void) =>
  bvAlert(title, message, [{ text: 'OK', style: 'cancel', onPress: next }]);

/**
 * The published colours come after the badge in the style array and so replace its gold ones. The
 * badge hides its overflow because on iOS the background of a Text otherwise ignores the rounded
 * corners.
 */
const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    marginBottom: space.md,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
  published: { color: colors.greenVal, backgroundColor: colors.greenBg },
  label: { marginTop: 12, marginBottom: 8, fontSize: 14, fontWeight: '600', color: colors.text2 },
  question: { marginBottom: 10, fontSize: 15, lineHeight: 21, color: colors.text1 },
  number: { fontWeight: '800', color: colors.greenVal },
  more: { fontSize: 14, color: colors.text2 },
  problem: { fontSize: 14, lineHeight: 20, color: colors.red },
});
