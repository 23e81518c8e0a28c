import { StyleSheet, Text } from 'react-native';
import { QuestionCard } from '../../member-frame/cards/QuestionCard';
import {
  type DraftQuestion,
  publishFriendQuiz,
  readFriendQuizzes,
} from '../../member-frame/data/friendQuizzes';
import { Button, Chip } from '../../member-frame/kit';
import { Field } from '../../member-frame/kit/forms/Field';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { useLeave } from '../../member-frame/kit/forms/useLeave';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { Strip } from '../../member-frame/kit/Strip';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { LONGEST } from '../../utils/longest';
import type { ScreenProps } from '../../utils/routes';
import { sameContent } from '../../utils/same';
import { EMPTY, TEMPLATES } from './friendQuiz/templates';

const MOST = 5;

interface Draft {
  title: string;
  questions: readonly DraftQuestion[];
}

const FIRST: Draft = { title: 'How well do you know me?', questions: [EMPTY] };

/** Creates a short quiz, and opens the page that shares its link. */
export default function FriendQuizCreateScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [draft, change, forget] = useFormDraft('friend quiz', (): Draft => FIRST, 'sent');
  const { title, questions } = draft;
  const whole = questions.filter(isWhole);
  const leave = useLeave(!sameContent(draft, FIRST), onBack, { discard: forget });
  const publishing = useAction(publishFriendQuiz, {
    alert: 'Error',
    failure: 'Failed to create quiz',
    draft: { args: [title, whole], forget },
    once: {
      name: 'friend quiz',
      describe: (name) => [`your quiz “${name.trim()}”`, 'published'],
      list: readFriendQuizzes,
      match: (fresh, name, drafts) =>
        fresh.find((quiz) => quiz.title.trim() === name.trim() && quiz.questions === drafts.length)
          ?.token,
      open: 'Share it',
    },
    onDone: (token) => go('friend-quiz-results', { token, justCreated: true }),
  });
  const setQuestions = (edited: readonly DraftQuestion[]) => change({ questions: edited });

  function publish(): void {
    const unmarked = questions.findIndex((one) => isWhole(one) && !rightOf(one));
    const problem =
      unmarked >= 0
        ? `Question ${unmarked + 1}: choose the right answer from the options you filled in.`
        : whole.length === 0 && 'Add at least one question with 2+ options.';
    if (problem) bvAlert('Error', problem);
    else void publishing.run(title, whole);
  }

  return (
    <MintPage
      title="Create Your Friend Quiz"
      line="Write up to 5 questions about yourself. Share the link and see who knows you best!"
      onBack={leave}
      // After a question is removed, the next one's ✕ is in the same place, so a double tap would
      // remove two.
      step={questions.length}
      footer={<Button title="Publish & Get Share Link" busy={publishing.busy} onPress={publish} />}
    >
      <Text style={styles.label}>QUICK START</Text>
      <Strip gap={0}>
        {TEMPLATES.map((template) => (
          <Chip
            key={template.key}
            icon={template.sign}
            label={template.title}
            onPress={() => change({ title: template.title, questions: template.questions })}
          />
        ))}
      </Strip>
      <Field
        label="QUIZ TITLE"
        placeholder="How well do you know me?"
        value={title}
        onChangeText={(typed) => change({ title: typed })}
        maxLength={LONGEST.quizTitle}
        style={styles.title}
      />
      {questions.map((draft, index) => (
        <QuestionCard
          // biome-ignore lint/suspicious/noArrayIndexKey: a question has no id, and its card has no state
          key={index}
          place={index + 1}
          draft={draft}
          onChange={(edited) =>
            setQuestions(questions.map((one, place) => (place === index ? edited : one)))
          }
          onRemove={
            questions.length > 1
              ? () => setQuestions(questions.filter((_, place) => place !== index))
              : undefined
          }
        />
      ))}
      {questions.length < MOST && (
        <Button
          title="+ Add Another Question"
          variant="secondary"
          onPress={() => setQuestions([...questions, EMPTY])}
        />
      )}
    </MintPage>
  );
}

const isWhole = ({ question, options }: DraftQuestion): boolean =>
  question.trim() !== '' && options.filter((option) => option.trim()).length >= 2;

const rightOf = ({ options, correct_index }: DraftQuestion): string =>
  options[correct_index]?.trim() ?? '';

const styles = StyleSheet.create({
  label: { marginBottom: space.sm, fontSize: 14, fontWeight: '700', color: colors.text2 },
  title: { marginTop: space.sm, marginBottom: space.md },
});
