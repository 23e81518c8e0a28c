import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AnswerButton } from '../../../member-frame/cards/task/AnswerButton';
import { useQuizRun } from '../../../member-frame/cards/task/useQuizRun';
import {
  findVerdict,
  judgeQuiz,
  type TaskAnswer,
  type TaskAttempt,
  type TaskVerdict,
} from '../../../member-frame/data/tasks/quiz';
import { Button, Card, Heading, Progress, Row } from '../../../member-frame/kit';
import { Page } from '../../../member-frame/kit/older/Page';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { colors } from '../../../theme/colors';

interface SkillQuizProps {
  attempt: TaskAttempt;
  onJudged: (verdict: TaskVerdict) => void;
  onLeave: () => void;
}

const judge = async (of: TaskAttempt, answers: TaskAnswer[]) => ({
  verdict: await judgeQuiz(of, answers),
});

/** A quiz without a clock. It is paid for: its answers stay until the server has judged them. */
export function SkillQuiz({ attempt, onJudged, onLeave }: SkillQuizProps) {
  const { questions } = attempt;
  const [given, setGiven] = useState<TaskAnswer[]>([]);
  const judging = useAction(judge, {
    alert: 'Error',
    once: {
      name: `task quiz ${attempt.taskId}`,
      told: () => ['your quiz', 'handed in'],
      ask: async (of) => {
        const verdict = await findVerdict(of);
        return verdict && { verdict };
      },
    },
    done: ({ verdict }) => {
      if (!verdict.isRefused) {
        onJudged(verdict);
        return;
      }
      // Nobody judged the answers, and sending them again changes nothing.
      bvAlert('Quiz Not Counted', verdict.error);
      onLeave();
    },
  });
  const run = useQuizRun(questions, (answers) => {
    setGiven(answers);
    void judging.run(attempt, answers);
  });
  const { question, index, closed, chosen } = run;
  return (
    <Page title="Qualification Quiz" onBack={onLeave}>
      <Card tone="good">
        <Text style={styles.text}>
          🎓 Skill Gate — prove you can do the work. This is NOT a Diamond quiz.
        </Text>
      </Card>
      <Row style={styles.where}>
        <Text style={styles.text}>{`Q${index + 1} of ${questions.length}`}</Text>
        <Text style={styles.text}>{`0/${index}`}</Text>
      </Row>
      <Progress
        pct={((index + 1) / questions.length) * 100}
        accessibilityLabel="Questions so far"
      />
      <Card style={styles.card}>
        <Heading style={styles.question}>{question?.text}</Heading>
      </Card>
      <View style={styles.answers}>
        {question?.answers.map(({ id, text }, place) => {
          const answerId = id || place;
          return (
            <AnswerButton
              key={String(answerId)}
              label={text}
              chosen={closed && chosen === answerId}
              disabled={closed}
              onPress={() => run.choose(answerId)}
            />
          );
        })}
      </View>
      {judging.problem && (
        <>
          <Text style={[styles.text, styles.lost]}>Your answers are kept. Send them again.</Text>
          <Button title="Try again" onPress={() => void judging.run(attempt, given)} />
        </>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 20, color: colors.text2 },
  where: { justifyContent: 'space-between', marginBottom: 8 },
  card: { marginTop: 14 },
  question: { fontSize: 18, lineHeight: 25, fontWeight: '700', color: colors.text1 },
  answers: { gap: 10 },
  lost: { marginTop: 14, marginBottom: 10 },
});
