/*
 * Edits a quiz draft, checks it and publishes it, then moves to the results page with the new
 * token. The form object owns the title and questions, and each edit hands it a new questions
 * array. On publishing, check looks for mistakes, and request drops the questions that are not
 * filled in. Both rely on isComplete, so what is checked and what is sent follow the same rule.
 */
import { StyleSheet, Text } from 'react-native';
import { hasText, QuestionCard } from '@/member-frame/cards/QuestionCard';
import {
  type DraftQuestion,
  type FriendQuizDraft,
  publishFriendQuiz,
  readFriendQuizzes,
} from '@/member-frame/data/friendQuizzes';
import { Button, Chip } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Strip } from '@/member-frame/kit/Strip';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { EMPTY_QUESTION, TEMPLATES, type Template } from './friendQuiz/templates';

/**
 * Limits the add button, which disappears at this count. The page's subtitle states the number
 * separately, so the two have to be changed together.
 */
const MAX_QUESTIONS = 5;

/**
 * Starts with one empty question so that the page has a card to fill in.
 */
const FIRST_DRAFT: FriendQuizDraft = {
  title: 'How well do you know me?',
  questions: [EMPTY_QUESTION],
};

/** Creates a short quiz, and opens the page that shares its link. */
export default function FriendQuizCreateScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const form = useForm({
    name: 'friend quiz',
    lifetime: 'sent',
    initial: FIRST_DRAFT,
    // Returns a title and message for the first problem found, or false when the quiz can be sent.
    check(quiz) {
      // Searches the full list, incomplete questions included, so the number matches the card on
      // the page. If question 1 is blank and question 2 is complete but marks an empty option as
      // right, the index is 1 and the message says "Question 2".
      const emptyAnswerIndex = quiz.questions.findIndex(
        (one) => isComplete(one) && !rightAnswerOf(one),
      );
      if (emptyAnswerIndex >= 0) {
        return [
          'Error',
          `Question ${emptyAnswerIndex + 1}: choose the right answer from the options you filled in.`,
        ];
      }
      // An unfinished question is no error as long as another one is complete.
      return (
        !quiz.questions.some(isComplete) && ['Error', 'Add at least one question with 2+ options.']
      );
    },
    // Leaves out incomplete questions: with three cards of which one is blank, two questions are
    // sent.
    request: (quiz) => ({ title: quiz.title, questions: quiz.questions.filter(isComplete) }),
    keepsSpaces: true,
    send: publishFriendQuiz,
    alert: 'Error',
    failure: 'Failed to create quiz',
    once: {
      name: 'new friend quiz',
      describe: ({ title }) => [`your quiz “${title.trim()}”`, 'published'],
      list: readFriendQuizzes,
      // Compares titles without outer spaces, because keepsSpaces is set and the form's title may
      // have them. The question count must agree as well. The result is a token, which is what
      // onDone expects.
      match: (newEntries, quiz) =>
        newEntries.find(
          (one) =>
            one.title.trim() === quiz.title.trim() && one.questionCount === quiz.questions.length,
        )?.token,
      awayButton: 'Share it',
    },
    onDone: (token) => go('friend-quiz-results', { token, justCreated: true }),
  });
  const { questions } = form.values;
  // The page's back button uses this in place of onBack, so that the form's unsaved changes are
  // taken into account and discarding them also forgets the draft.
  const leave = useLeave(form.isChanged, onBack, { discard: form.forget });
  const setQuestions = (next: readonly DraftQuestion[]) => form.change({ questions: next });

  // Replaces title and questions together. It asks first only if the questions contain text that
  // differs from all the templates; the title plays no part in that decision.
  function applyTemplate(template: Template): void {
    const apply = () => form.change({ title: template.title, questions: template.questions });
    // Compares with each template and not just the last one chosen, so a member can tap through
    // the templates without being asked each time.
    const isUnchanged = TEMPLATES.some((one) => sameContent(one.questions, questions));
    if (isUnchanged || !questions.some(hasText)) {
      apply();
      return;
    }
    bvAlert('Replace your questions?', 'You can’t get them back.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Replace', style: 'destructive', onPress: apply },
    ]);
  }

  return (
    <MintPage
      title="Create Your Friend Quiz"
      subtitle="Write up to 5 questions about yourself. Share the link and see who knows you best!"
      onBack={leave}
      // After a question is removed, the next one's ✕ is in the same place, so a double tap would
      // remove two.
      step={questions.length}
      footer={<Button title="Publish & Get Share Link" busy={form.busy} onPress={form.submit} />}
    >
      <Text style={styles.label}>QUICK START</Text>
      <Strip gap={0}>
        {TEMPLATES.map((template) => (
          <Chip
            key={template.key}
            icon={template.emoji}
            label={template.title}
            onPress={() => applyTemplate(template)}
          />
        ))}
      </Strip>
      <Field
        label="QUIZ TITLE"
        placeholder="How well do you know me?"
        maxLength={MAX_LENGTHS.quizTitle}
        style={styles.title}
        {...form.text('title')}
      />
      {questions.map((questionDraft, index) => (
        <QuestionCard
          // biome-ignore lint/suspicious/noArrayIndexKey: a question has no id, and its card has no state
          key={index}
          questionNumber={index + 1}
          draft={questionDraft}
          onChange={(next) =>
            setQuestions(questions.map((one, otherIndex) => (otherIndex === index ? next : one)))
          }
          onRemove={
            questions.length > 1
              ? () => setQuestions(questions.filter((_, otherIndex) => otherIndex !== index))
              : undefined
          }
        />
      ))}
      {questions.length < MAX_QUESTIONS && (
        <Button
          title="+ Add Another Question"
          variant="secondary"
          onPress={() => setQuestions([...questions, EMPTY_QUESTION])}
        />
      )}
    </MintPage>
  );
}

/**
 * Options of spaces don't count: "Tea", " ", "Milk" and "" give two filled options, which is just
 * enough.
 */
const isComplete = ({ question, options }: DraftQuestion): boolean =>
  question.trim() !== '' && options.filter((option) => option.trim()).length >= 2;

/**
 * Gives an empty string both for a blank option and for an index without an option, so the check
 * treats the two cases alike.
 */
const rightAnswerOf = ({ options, correct_index }: DraftQuestion): string =>
  options[correct_index]?.trim() ?? '';

const styles = StyleSheet.create({
  label: { marginBottom: space.sm, fontSize: 14, fontWeight: '700', color: colors.text2 },
  title: { marginTop: space.sm, marginBottom: space.md },
});
