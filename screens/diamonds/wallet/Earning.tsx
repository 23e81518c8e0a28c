/*
 * Invites the member to play a quiz and tells how much of today's earning cap is left; the button
 * stays in both cases, since playing goes on after the cap.
 */
import { StyleSheet } from 'react-native';
import type { DiamondQuizStats } from '@/member-frame/data/quizzes';
import { Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { pluralize } from '@/utils/pluralize';

/** Shows how many diamonds the member can still earn today. */
export function Earning({ stats, onPlay }: { stats: DiamondQuizStats; onPlay: () => void }) {
  // With a cap of 20 and 15 earned, 5 are left. Zero or a negative result both lead to the text
  // that the cap is reached.
  const diamondsLeft = stats.dailyCap - stats.earnedToday;
  return (
    <Notice
      icon="trending-up-outline"
      title="Keep earning diamonds"
      text={
        diamondsLeft > 0
          ? `You can still earn ${pluralize(diamondsLeft, 'diamond')} today. Every correct answer is one diamond.`
          : 'You have reached today’s earning cap. Play stays open — earning resets tomorrow.'
      }
    >
      <Button title="Play a quiz" onPress={onPlay} style={styles.button} />
    </Notice>
  );
}

const styles = StyleSheet.create({
  button: { marginTop: 8 },
});
