/*
 * Shows one quiz of the list, with its size, its reward and a button to play it. Whether the
 * member has played it changes only the button: "Start" as the primary one, or "Play again" as a
 * secondary one. The tap goes to `onPlay`, and the caller knows which quiz it belongs to.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondQuiz } from '@/member-frame/data/quizzes';
import { Button, Card, Diamonds } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { radius, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { rewardOf } from './catalogue';

export function QuizCard({ quiz, onPlay }: { quiz: DiamondQuiz; onPlay: () => void }) {
  // The default icon stands in only for undefined, not for an empty string.
  const { name, description, icon = '❓', questionCount, diamondsPerCorrect, played } = quiz;
  // The most the quiz can pay, hence "if all correct" beside it and "up to" in the button's label.
  const reward = rewardOf(quiz);
  // Also opens the button's spoken label, which adds the quiz name to tell apart the equal buttons
  // in a list.
  const title = played ? 'Play again' : 'Start';
  return (
    <Card>
      <View style={styles.row}>
        <Disc aria-hidden size={46} radius={radius.sm}>
          <Text allowFontScaling={false} style={styles.icon}>
            {icon}
          </Text>
        </Disc>
        <View style={styles.words}>
          <Text style={type.h3}>{name}</Text>
          {description && <Text style={type.small}>{description}</Text>}
          <Text style={type.small}>
            {`${pluralize(questionCount, 'question')} · ${diamondsPerCorrect} per correct answer`}
          </Text>
        </View>
        <View style={styles.reward}>
          <Diamonds amount={reward} size="sm" />
          <Text style={type.tiny}>if all correct</Text>
        </View>
      </View>
      <Button
        title={title}
        variant={played ? 'secondary' : 'primary'}
        accessibilityLabel={`${title} ${name}. ${questionCount} questions, up to ${reward} diamonds.`}
        onPress={onPlay}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, marginBottom: 12 },
  icon: { fontSize: 23 },
  words: { flex: 1, gap: 2 },
  reward: { alignItems: 'flex-end', gap: 2 },
});
