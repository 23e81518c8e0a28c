/*
 * Lets the member write a quiz by hand and send it for review. The typed draft is the only copy of
 * the input, and the screen derives from it the draft with a default category and the quiz in the
 * form that is sent. Submit sends only if problemOf finds nothing, and otherwise the first problem
 * is shown above the button. Each question has a key of its own, through which its row edits or
 * removes it without depending on its position.
 */
import { memo, useCallback, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { QuestionCard } from '@/member-frame/cards/QuestionCard';
import type { DraftQuestion } from '@/member-frame/data/friendQuizzes';
import { formatQuestion, LEVELS, quizOnce, sendQuiz } from '@/member-frame/data/quizDrafts';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Button, Heading, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { LiveRegion } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { text } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { Categories } from './Categories';

/**
 * The hint above the questions and the text in problemOf write these numbers out by hand, so they
 * have to change together.
 */
const [MIN_QUESTIONS, MAX_QUESTIONS] = [3, 50];

interface KeyedQuestion extends DraftQuestion {
  /** Stays the same when other questions are removed. */
  key: number;
}

/**
 * The first option counts as correct until the member picks another one.
 */
const newQuestion = (key: number): KeyedQuestion => ({
  key,
  question: '',
  options: ['', '', '', ''],
  correct_index: 0,
});

/**
 * Starts with as many questions as the minimum. The numbers 0, 1 and 2 become their keys, and a
 * categoryId of 0 means that none was chosen.
 */
const EMPTY_QUIZ = {
  title: '',
  description: '',
  categoryId: 0,
  difficulty: 'medium',
  questions: [0, 1, 2].map(newQuestion) as readonly KeyedQuestion[],
};

type Draft = typeof EMPTY_QUIZ;

/** Returns what the member has to fix first. Empty if the quiz is complete. */
export function problemOf({ title, description, categoryId, questions }: Draft): string {
  // The checks follow the order of the form, so the member is led through it from top to bottom.
  if (!title.trim()) return 'Quiz title is required';
  if (!description.trim()) return 'Quiz description is required';
  if (!categoryId) return 'Please select a category';
  if (questions.length < MIN_QUESTIONS) return 'At least 3 questions required';
  // Checks the formatted questions, because that is how they are sent. The index starts at 0 and
  // the cards count from 1, hence the + 1 in the messages.
  for (const [index, question] of questions.map(formatQuestion).entries()) {
    if (!question.title) return `Question ${index + 1} is missing text`;
    if (question.answers.length < 2) return `Question ${index + 1} needs at least 2 answers`;
    if (!question.answers.some(({ is_correct }) => is_correct)) {
      return `Question ${index + 1} needs a correct answer`;
    }
  }
  return '';
}

export default function CreateQuizScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [typedDraft, setTypedDraft, forget] = useFormDraft('quiz', () => EMPTY_QUIZ, 'sent');
  const [savedDraft, setSavedDraft] = useState(EMPTY_QUIZ);
  // Compares what was typed, not the draft below. Its default category would otherwise count as a
  // change in a form that nobody has touched.
  const leave = useLeave(!sameContent(typedDraft, savedDraft), onBack, { discard: forget });
  const categories = useCached('quiz categories', readQuizCategories, []);
  // Fills in the first category while none is chosen. Without any categories the id stays 0, and
  // problemOf asks for one.
  const draft = {
    ...typedDraft,
    categoryId: typedDraft.categoryId || (categories.data?.[0]?.id ?? 0),
  };
  const { title, description, categoryId, difficulty, questions } = draft;
  /** Problems are shown from the first try until the quiz is complete. */
  const [hasTried, setHasTried] = useState(false);
  const quiz = {
    title: title.trim(),
    description: description.trim(),
    categoryId,
    difficulty,
    questions: questions.map(formatQuestion),
  };
  const send = useAction(sendQuiz, {
    failure: 'Failed to create quiz',
    draft: { args: [quiz], forget },
    once: quizOnce,
    onDone: ({ message }) => {
      // From here on the sent draft counts as saved, so leaving is no longer held up by unsaved
      // changes.
      setSavedDraft(typedDraft);
      const notice = text(message) || 'Your quiz will be reviewed by an admin.';
      bvAlert('Quiz Created!', notice, [{ text: 'OK', onPress: () => onNavigate('my-quizzes') }]);
    },
  });
  function submit(): void {
    const isComplete = !problemOf(draft);
    // Only the fact that the member tried is stored, not the message. The message is worked out
    // again on every render, so it moves on to the next problem while the member types.
    setHasTried(!isComplete);
    if (isComplete) void send.run(quiz);
  }

  const { clear } = send;
  // Also clears the failure of the last sending, which was about the quiz before this change.
  const change = (changes: Partial<Draft>) => {
    setTypedDraft(changes);
    clear();
  };
  // Fifty questions have 250 fields, so only the question that is being edited renders again.
  const updateQuestion = useCallback(
    (key: number, edited: DraftQuestion) =>
      setTypedDraft((previous) => ({
        ...previous,
        questions: previous.questions.map((one) => (one.key === key ? { ...edited, key } : one)),
      })),
    [setTypedDraft],
  );
  // Works on the previous draft instead of the questions of this render. The function can
  // therefore stay the same between renders, which the memo of QuestionRow depends on.
  const removeQuestion = useCallback(
    (key: number) =>
      setTypedDraft((previous) => ({
        ...previous,
        questions: previous.questions.filter((one) => one.key !== key),
      })),
    [setTypedDraft],
  );
  const addQuestion = () => {
    // The number of questions wouldn't do as a key: after removing key 1 from 0, 1, 2 and 3, three
    // are left and key 3 is still in use. The highest key plus one gives 4. Removal is offered
    // only above the minimum, so the list has a highest key.
    const key = Math.max(...questions.map((one) => one.key)) + 1;
    // With 50 questions the press does nothing.
    if (questions.length < MAX_QUESTIONS) change({ questions: [...questions, newQuestion(key)] });
  };

  const header = (
    <>
      <Field
        label="Quiz Title"
        required
        placeholder="e.g. Kenyan History & Culture"
        value={title}
        onChangeText={(value) => change({ title: value })}
        maxLength={MAX_LENGTHS.title}
      />
      <Field
        label="Description"
        required
        multiline
        placeholder="Brief description of your quiz..."
        value={description}
        onChangeText={(value) => change({ description: value })}
        maxLength={MAX_LENGTHS.comment}
      />
      <Categories
        load={categories}
        value={categoryId}
        onChange={(id) => change({ categoryId: id })}
        required
      />
      <Text style={styles.label}>Difficulty</Text>
      <Tabs
        value={difficulty}
        options={LEVELS}
        onChange={(level) => change({ difficulty: level })}
      />
      <Row style={styles.line}>
        <Heading style={styles.title}>{`Questions (${questions.length})`}</Heading>
        <Text style={styles.hint}>Min 3, max 50</Text>
      </Row>
    </>
  );
  // What the member has to fix comes before a failure of the sending.
  const problem = (hasTried && problemOf(draft)) || send.problem;
  const footer = (
    <>
      <LiveRegion>{problem && <Text style={styles.problem}>{problem}</Text>}</LiveRegion>
      <Button title="Submit Quiz for Review" busy={send.busy} onPress={submit} />
    </>
  );
  return (
    <MintPage title="Create Quiz" onBack={leave} scroll={false} footer={footer}>
      <List
        rows={questions}
        keyOf={({ key }) => key}
        header={header}
        footer={<Button title="+ Add Question" variant="secondary" onPress={addQuestion} />}
      >
        {(question, index) => (
          <QuestionRow
            questionNumber={index + 1}
            question={question}
            onEdit={updateQuestion}
            onRemove={questions.length > MIN_QUESTIONS ? removeQuestion : undefined}
          />
        )}
      </List>
    </MintPage>
  );
}

interface QuestionRowProps {
  questionNumber: number;
  question: KeyedQuestion;
  onEdit: (key: number, edited: DraftQuestion) => void;
  /**
   * Left out when only the minimum number of questions is left, so that none can be removed.
   */
  onRemove?: (key: number) => void;
}

/**
 * Renders again only if a prop is a different object or value. That is why the callbacks take the
 * key and are bound here: binding them in the list would give each row new functions on every
 * render. Editing one question keeps the objects of the others, so their rows are skipped.
 */
const QuestionRow = memo(({ questionNumber, question, onEdit, onRemove }: QuestionRowProps) => (
  <QuestionCard
    questionNumber={questionNumber}
    draft={question}
    isPublic
    onChange={(edited) => onEdit(question.key, edited)}
    onRemove={onRemove && (() => onRemove(question.key))}
  />
));

const styles = StyleSheet.create({
  label: { marginTop: 16, marginBottom: 8, fontSize: 14, fontWeight: '700', color: colors.text2 },
  line: { justifyContent: 'space-between', marginTop: 20, marginBottom: 10 },
  title: mintType.h2,
  hint: { fontSize: 13, color: colors.text3 },
  problem: { marginBottom: 10, fontSize: 14, lineHeight: 20, color: colors.red },
});
