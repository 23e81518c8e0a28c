import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ExamAttempt } from '../../../services/examAttempt';
import { c, radius, space } from '../../../theme/tokens';

interface QuestionGridProps {
  attempt: ExamAttempt;
  /** The index of the current question, if it should be marked. */
  current?: number;
  onPick: (position: number) => void;
}

export function QuestionGrid({ attempt, current, onPick }: QuestionGridProps) {
  const { questions, answers, flagged } = attempt;
  return (
    <View style={styles.grid}>
      {questions.map(({ id }, place) => {
        const answered = answers[place] !== undefined;
        const label = [
          `Question ${place + 1}`,
          answered ? 'answered' : 'unanswered',
          flagged[place] && 'flagged',
          place === current && 'current',
        ];
        return (
          <Pressable
            key={id}
            role="button"
            aria-label={label.filter(Boolean).join(', ')}
            onPress={() => onPick(place)}
            style={({ pressed }) => [
              styles.cell,
              answered && styles.answered,
              place === current && styles.current,
              flagged[place] && styles.flagged,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.number, place === current && styles.onCurrent]}>{place + 1}</Text>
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
