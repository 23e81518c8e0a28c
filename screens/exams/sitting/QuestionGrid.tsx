/*
 * Draws a numbered button for each question of an attempt and hands the index of the pressed one
 * to `onPick`. It keeps no state and does not change the attempt, so moving to the question is
 * left to the parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ExamAttempt } from '@/services/examAttempt';
import { c, radius, space } from '@/theme/tokens';

interface QuestionGridProps {
  attempt: ExamAttempt;
  /** The index of the current question, if it should be marked. */
  currentIndex?: number;
  /**
   * Gets the index counted from 0: the button that shows 5 passes 4.
   */
  onPick: (questionIndex: number) => void;
}

export function QuestionGrid({ attempt, currentIndex, onPick }: QuestionGridProps) {
  const { questions, answers, flagged } = attempt;
  return (
    <View style={styles.grid}>
      {questions.map(({ id }, index) => {
        // Compared with undefined because an answer of 0 is the first option, which a plain truth
        // test would count as unanswered.
        const isAnswered = answers[index] !== undefined;
        // Parts that do not apply are falsy and are filtered out below, which gives for example
        // "Question 3, answered, flagged". Without a `currentIndex` no question matches.
        const labelParts = [
          `Question ${index + 1}`,
          isAnswered ? 'answered' : 'unanswered',
          flagged[index] && 'flagged',
          index === currentIndex && 'current',
        ];
        // Later styles win. The current question's full green covers the soft green of an answered
        // one, and the orange border of a flag replaces the green border.
        return (
          <Pressable
            key={id}
            role="button"
            aria-label={labelParts.filter(Boolean).join(', ')}
            onPress={() => onPick(index)}
            style={({ pressed }) => [
              styles.cell,
              isAnswered && styles.answered,
              index === currentIndex && styles.current,
              flagged[index] && styles.flagged,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.number, index === currentIndex && styles.onCurrent]}>
              {index + 1}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  cell: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: '#DDE2E9',
    borderRadius: radius.sm,
  },
  answered: { borderColor: c.green, backgroundColor: c.greenSoft },
  current: { backgroundColor: c.green },
  flagged: { borderWidth: 2, borderColor: c.orange },
  pressed: { opacity: 0.7 },
  number: { fontSize: 15, fontWeight: '700', color: c.text },
  onCurrent: { color: c.white },
});
