/*
 * Runs the qualification quiz one question at a time. The position and the chosen answer live in
 * useQuizRun; this component draws the current question and passes each press to run.choose. The
 * back button calls run.leave rather than onLeave, so that leaving goes through the hook, which
 * also knows the fee.
 */
import { StyleSheet, Text, View } from 'react-native';
import { AnswerButton } from '@/member-frame/cards/task/AnswerButton';
import { useQuizRun } from '@/member-frame/cards/task/useQuizRun';
import type { TaskAnswer, TaskQuestion } from '@/member-frame/data/tasks/quiz';
import { Card, Heading, Progress, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors, mintType } from '@/theme/colors';

interface SkillQuizProps {
  questions: readonly TaskQuestion[];
  fee: number;
  onEnd: (answers: TaskAnswer[]) => void;
  onLeave: () => void;
}

/** A quiz without a time limit. */
export function SkillQuiz({ questions, fee, onEnd, onLeave }: SkillQuizProps) {
  const run = useQuizRun(questions, onEnd, { fee, onLeave });
  // The question may be undefined, which leaves the heading and the answers empty. The index
  // counts from 0, so the second of 5 questions has index 1 and shows "Q2 of 5" with the bar at
  // 40%.
  const { question, index, isClosed, chosenId } = run;
  return (
    <MintPage title="Qualification Quiz" onBack={run.leave}>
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
      <View key={index} style={styles.answers}>
        {question?.answers.map(({ id, text }, answerIndex) => {
          // An id of 0 or an empty one gives way to the answer's position. The same value is
          // passed to run.choose and compared with chosenId; if the two differed, the chosen
          // button would not be marked.
          const answerId = id || answerIndex;
          return (
            <AnswerButton
              key={String(answerId)}
              label={text}
              isChosen={isClosed && chosenId === answerId}
              disabled={isClosed}
              onPress={() => run.choose(answerId)}
            />
          );
        })}
      </View>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  text: mintType.body,
  where: { justifyContent: 'space-between', marginBottom: 8 },
  card: { marginTop: 14 },
  question: { fontSize: 18, lineHeight: 25, fontWeight: '700', color: colors.text1 },
  answers: { gap: 10 },
});
