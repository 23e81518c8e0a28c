/*
 * Turns a topic that the member describes into a quiz in two steps, both kept in one form draft.
 * The topic step asks the server for questions and puts them in the form, and isReview then
 * switches to the review step, where questions can be removed and the title changed. Saving sends
 * the quiz built from the current form and marks these questions as saved. The screen owns all the
 * state, while the smaller components below get the form and a function that takes partial
 * changes.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { LEVELS, type QuizQuestion, quizOnce, sendQuiz } from '@/member-frame/data/quizDrafts';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Badge, Button, Card, Heading, LoadingState, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Stepper } from '@/member-frame/kit/forms/Stepper';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { records, text } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { truncate } from '@/utils/typed';
import { Categories } from './Categories';

/**
 * The stepper keeps the requested count within these limits. The minimum also stops removals in
 * the review, where the alert writes the 3 out by hand, so the two have to change together.
 */
const [MIN_QUESTIONS, MAX_QUESTIONS] = [3, 20];
const MAX_TOPIC_LENGTH = 200;
/**
 * Used both as the general failure text of the action and as the error for a reply without
 * questions.
 */
const GENERATION_FAILED = 'Generation failed. Try a different topic.';

/**
 * A categoryId of 0 means that the member hasn't chosen a category. This object is also the first
 * savedForm, so an untouched form counts as unchanged.
 */
const EMPTY_FORM = {
  topic: '',
  categoryId: 0,
  difficulty: 'medium',
  count: 10,
  title: '',
  /** The generated questions, without those that the member has removed. */
  questions: [] as readonly QuizQuestion[],
  isReview: false,
};

type QuizForm = typeof EMPTY_FORM;

export default function AIQuizScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [form, change, forget] = useFormDraft('AI quiz', () => EMPTY_FORM, 'sent');
  const [savedForm, setSavedForm] = useState(EMPTY_FORM);
  // Takes isReview from the saved form, so that moving between the steps never counts as a change.
  // After a save, for example, going back to the topic sets isReview to false, and the form still
  // equals the saved one.
  const hasChanges = !sameContent({ ...form, isReview: savedForm.isReview }, savedForm);
  const leave = useLeave(hasChanges, onBack, { discard: forget });
  const categories = useCached('quiz categories', readQuizCategories, []);
  // Falls back to the first category without writing it to the form, which would otherwise look
  // changed as soon as the categories arrive. It stays 0 as long as there are no categories, and
  // generate refuses that.
  const categoryId = form.categoryId || (categories.data?.[0]?.id ?? 0);
  const { topic, difficulty, count, title, questions, isReview } = form;
  const cleanTopic = topic.trim();

  const generate = useAction(
    async () => {
      // Measures the trimmed topic, while the counter under the field shows the typed length. Two
      // spaces on each side of "Nairobi" show as 11 characters, but only 7 count here.
      if (cleanTopic.length < 10) throw new Error('Describe your topic in at least 10 characters');
      if (!categoryId) throw new Error('Select a category');
      const reply = await api
        .aiGenerateQuiz(cleanTopic, categoryId, count, difficulty)
        .then(requireSuccess);
      // The cast checks nothing. That is why Question reads the title through text and the answers
      // through records instead of relying on the type.
      const newQuestions = records(reply.questions) as unknown as QuizQuestion[];
      // An empty list has to fail here, because onDone would otherwise open a review with nothing
      // in it.
      if (newQuestions.length === 0) throw new Error(GENERATION_FAILED);
      return newQuestions;
    },
    {
      failure: GENERATION_FAILED,
      onDone: (newQuestions) => {
        // Replaces the questions and the title together and opens the review. A title typed for
        // earlier questions is overwritten with the start of the new topic.
        change({ questions: newQuestions, title: truncate(cleanTopic, 60), isReview: true });
        // The new questions haven't been saved. Without this, the button would stay busy after an
        // earlier save.
        setSaved(false);
        // This function is defined further down, which works because onDone runs only after the
        // render has finished.
        clearProblem();
      },
    },
  );
  // Kept apart from the problem of the save action, since an empty title is found before anything
  // is sent. The footer shows this one first.
  const [titleProblem, setTitleProblem] = useState('');
  /** Whether these questions are saved. They can't be saved twice. */
  const [isSaved, setSaved] = useState(false);
  // Built again on every render, so submit sends the current form. It has the category after the
  // fallback, not the 0 that the form may still hold.
  const quiz = {
    title: title.trim(),
    description: `AI-generated quiz about: ${topic}`,
    categoryId,
    difficulty,
    questions,
  };
  const save = useAction(sendQuiz, {
    failure: 'Failed to save',
    draft: { args: [quiz], forget },
    once: quizOnce,
    // The second parameter holds the arguments that were sent. They are compared with the
    // questions on the screen before anything is marked as saved.
    onDone: ({ message }, [savedQuiz]) => {
      // The member may have new questions by now.
      if (sameContent(savedQuiz.questions, questions)) {
        // Makes the sent form the new point of comparison, so the member can leave without unsaved
        // changes.
        setSavedForm(form);
        setSaved(true);
      }
      const notice = text(message) || 'Your quiz is pending review.';
      bvAlert('Quiz Saved!', notice, [{ text: 'OK', onPress: () => onNavigate('my-quizzes') }]);
    },
  });
  // Clears both kinds of problem, because either may be out of date once the title is edited or
  // new questions arrive.
  const clearProblem = () => {
    setTitleProblem('');
    save.clear();
  };
  function submit(): void {
    // Runs on each try, so an old message goes away when the title is filled in. A title of only
    // spaces is empty after trimming and isn't sent.
    setTitleProblem(quiz.title ? '' : 'Enter a quiz title');
    if (quiz.title) void save.run(quiz);
  }

  // Takes the place of both steps while the request runs, so the generate button can't be pressed
  // again. The returns from here on must stay below all the hooks, which React needs in the same
  // order on every render.
  if (generate.busy) {
    return (
      <MintPage centred>
        <LoadingState label="Generating questions..." />
        <Text style={[styles.text, styles.centred]}>
          {`AI is creating ${count} questions about "${truncate(topic, 40)}"`}
        </Text>
      </MintPage>
    );
  }
  // Back leads from here to the topic step, not out of the screen, so it doesn't go through leave.
  // The questions stay in the form.
  if (isReview) {
    return (
      <MintPage
        key="review"
        // A new step after each removal, so that a double tap doesn't remove the next question too.
        step={`review ${questions.length}`}
        backLabel="Back to topic"
        onBack={() => change({ isReview: false })}
        footer={
          <Problem text={titleProblem || save.problem}>
            <Button
              title={`Save Quiz (${questions.length} Qs)`}
              busy={save.busy || isSaved}
              onPress={submit}
            />
          </Problem>
        }
      >
        <Review form={form} change={change} onTitleChange={clearProblem} />
      </MintPage>
    );
  }
  return (
    <MintPage
      step="topic"
      title="AI Quiz Generator"
      onBack={leave}
      footer={
        <Problem text={generate.problem}>
          <Button title={`🤖 Generate ${count} Questions`} onPress={generate.run} />
        </Problem>
      }
    >
      <Headline
        symbol="🤖"
        title="Generate with AI"
        text="Describe a topic and AI will create quiz questions for you."
      />
      <Field
        label="Topic"
        required
        multiline
        placeholder="e.g. History of the Kenyan constitution and its amendments..."
        value={topic}
        onChangeText={(value) => {
          change({ topic: value });
          // The last failure was about the previous topic, so typing removes it.
          generate.clear();
        }}
        maxLength={MAX_TOPIC_LENGTH}
        count={`${topic.length}/${MAX_TOPIC_LENGTH} (min 10)`}
      />
      <Categories
        load={categories}
        value={categoryId}
        onChange={(id) => change({ categoryId: id })}
      />
      <CountAndLevel form={form} change={change} />
    </MintPage>
  );
}

interface PartProps {
  form: QuizForm;
  /**
   * Takes only the fields that change, for example just the count.
   */
  change: (changes: Partial<QuizForm>) => void;
}

function CountAndLevel({ form: { count, difficulty }, change }: PartProps) {
  return (
    <>
      <Row style={styles.line}>
        <Text style={styles.label}>Questions</Text>
        <Stepper
          value={count}
          min={MIN_QUESTIONS}
          max={MAX_QUESTIONS}
          lessLabel="Fewer questions"
          moreLabel="More questions"
          onChange={(value) => change({ count: value })}
        />
      </Row>
      <Text style={styles.label}>Difficulty</Text>
      <Tabs
        value={difficulty}
        options={LEVELS}
        onChange={(level) => change({ difficulty: level })}
      />
    </>
  );
}

/** Shows the generated questions, which the member can check before saving. */
function Review({
  form: { title, questions },
  change,
  onTitleChange,
}: PartProps & { onTitleChange: () => void }) {
  // Compares objects, not content, so if two questions read the same, only the pressed one goes.
  // With 4 questions one can still be removed, and with 3 the alert appears instead.
  const removeQuestion = (question: QuizQuestion) => {
    if (questions.length <= MIN_QUESTIONS) bvAlert('Minimum', 'At least 3 questions needed');
    else change({ questions: questions.filter((one) => one !== question) });
  };
  return (
    <>
      <Badge label="AI GENERATED" tone="green" />
      <Heading style={styles.title}>{`${questions.length} Questions Ready`}</Heading>
      <Text style={styles.text}>Review, remove any you don't like, then save.</Text>
      <Field
        label="Quiz Title"
        placeholder="Enter a title for your quiz"
        value={title}
        onChangeText={(value) => {
          change({ title: value });
          onTitleChange();
        }}
        maxLength={MAX_LENGTHS.title}
        style={styles.field}
      />
      {questions.map((question, index) => (
        <Question
          // biome-ignore lint/suspicious/noArrayIndexKey: it has no state, and two questions can be the same
          key={index}
          questionNumber={index + 1}
          question={question}
          onRemove={() => removeQuestion(question)}
        />
      ))}
    </>
  );
}

/**
 * The live region is there before it has any text, so that screen readers can announce a message
 * that appears in it later.
 */
const Problem = ({ text: problem, children }: { text?: string; children: React.ReactNode }) => (
  <>
    <LiveRegion>{problem && <Text style={styles.problem}>{problem}</Text>}</LiveRegion>
    {children}
  </>
);

interface QuestionProps {
  questionNumber: number;
  question: QuizQuestion;
  onRemove: () => void;
}

/**
 * Letters come from the position: index 0 gives character code 65, an A, and index 2 gives a C. An
 * answer is marked as right only if is_correct is exactly true, so a value such as 1 or "true"
 * gets no tick.
 */
function Question({ questionNumber, question, onRemove }: QuestionProps) {
  return (
    <Card>
      <Row style={styles.head}>
        <Text style={styles.question}>{`Q${questionNumber} ${text(question.title)}`}</Text>
        <Pressable
          role="button"
          aria-label={`Remove question ${questionNumber}`}
          style={styles.cross}
          onPress={onRemove}
        >
          <Icon name="close" size={20} color={colors.red} />
        </Pressable>
      </Row>
      {records(question.answers).map(({ text: answer, is_correct }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: answers keep their order
        <Text key={index} style={[styles.answer, is_correct === true && styles.right]}>
          {`${String.fromCharCode(65 + index)}. ${text(answer)}${is_correct === true ? ' ✓' : ''}`}
        </Text>
      ))}
    </Card>
  );
}

/**
 * The cross is 44 points wide and high around an icon of 20, which leaves 12 on each side for the
 * finger. Its negative margins let that space reach into the card's padding instead of making the
 * row taller.
 */
const styles = StyleSheet.create({
  title: { ...mintType.h1, marginTop: 10 },
  text: { marginTop: 4, fontSize: 15, lineHeight: 21, color: colors.text2 },
  centred: { textAlign: 'center' },
  field: { marginBottom: 14 },
  label: { marginBottom: 8, fontSize: 14, fontWeight: '700', color: colors.text2 },
  line: { justifyContent: 'space-between', marginVertical: 16 },
  problem: { marginBottom: 10, fontSize: 14, lineHeight: 20, color: colors.red },
  head: { alignItems: 'flex-start', gap: 8 },
  question: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  cross: {
    width: 44,
    height: 44,
    marginTop: -10,
    marginRight: -10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  answer: { marginTop: 4, fontSize: 15, lineHeight: 21, color: colors.text2 },
  right: { fontWeight: '700', color: colors.greenVal },
});
