/*
 * Lets a member answer one survey, with one choice for each question, and submits the answers
 * together. The questions are read by the survey's id, and the choices go into a draft under the
 * same id. The number of open questions, worked out in each render, decides whether the button can
 * send. The sheet doesn't close itself after a submission but leaves that to `onDone`.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Async, Button, Sheet } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Notice } from '@/member-frame/kit/Notice';
import { OptionRow } from '@/member-frame/kit/OptionRow';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { type Answers, findSubmitted, readQuestions, type Survey, submitSurvey } from './survey';

interface SurveyFormProps {
  survey: Survey;
  /**
   * Not called while the answers are being sent.
   */
  onClose: () => void;
  /**
   * The caller has to remove the form here, because its sheet is open for as long as it is
   * rendered.
   */
  onDone: () => void;
}

/** Shows the questions of a survey in a sheet. */
export function SurveyForm({ survey, onClose, onDone }: SurveyFormProps) {
  const questions = useAsync(() => readQuestions(survey.id), [survey.id], { neverAgain: true });
  const { id: surveyId, title } = survey;
  // Maps the id of a question to the text of the chosen option. The survey's id in the name keeps
  // the drafts of two surveys apart.
  const [answers, change, forget] = useFormDraft<Answers>(`survey ${surveyId}`, () => ({}));
  const sending = useAction(submitSurvey, {
    failure: 'Could not send your answers',
    draft: { args: [], forget },
    once: {
      name: `survey ${surveyId}`,
      describe: () => [`the survey “${title}”`, 'submitted'],
      check: findSubmitted,
    },
    onDone,
  });
  // While the questions are loading this is 0, which doesn't mean that all are answered. The
  // button below is therefore tied to loaded questions as well. With three questions and one
  // answer, its title is "2 left to answer".
  const unansweredCount = questions.data?.filter(({ id }) => !answers[id]).length ?? 0;
  // Closing is ignored during sending, so the member stays to see the result. Options are
  // identified by their text, both as keys and as answers, so two equal texts in one question
  // would be selected together.
  return (
    <Sheet open onClose={() => sending.busy || onClose()} title={title} withCross maxHeight="88%">
      <ScrollView style={styles.body}>
        <Async load={questions} empty={{ title: 'This survey can’t be answered in the app yet.' }}>
          {(list) =>
            list.map(({ id, text, options }) => (
              <View key={id} role="radiogroup" aria-label={text} style={styles.question}>
                <Text style={styles.text}>{text}</Text>
                {options.map((option) => (
                  <OptionRow
                    key={option}
                    label={option}
                    selected={answers[id] === option}
                    onPress={() => change({ [id]: option })}
                  />
                ))}
              </View>
            ))
          }
        </Async>
      </ScrollView>
      {sending.problem && <Notice tone="red" text={sending.problem} />}
      {questions.data && questions.data.length > 0 && (
        <Button
          title={unansweredCount > 0 ? `${unansweredCount} left to answer` : 'Send answers'}
          disabled={unansweredCount > 0}
          busy={sending.busy}
          onPress={() => void sending.run(surveyId, answers)}
        />
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1, marginBottom: space.md },
  question: { marginBottom: space.lg },
  text: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
});
