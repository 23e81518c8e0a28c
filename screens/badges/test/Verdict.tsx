/*
 * Shows how an assessment ended, with a button to the badges after a pass or to a retake after a
 * failure. Whether the member passed is taken from the result and never worked out from the score.
 * The figures appear only if the total is known.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { useIsLow } from '@/member-frame/kit/metrics';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Ring } from '@/member-frame/kit/Ring';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

export interface Result {
  passed: boolean;
  /** Undefined if only the result is known. */
  correct?: number;
  /**
   * `total` decides whether there are figures to show, so leave it undefined, not 0, if they are
   * unknown.
   */
  total?: number;
}

interface VerdictProps {
  result: Result;
  badgeName: string;
  /**
   * In percent. Used only in the text after a failure.
   */
  passMark: number;
  onBadges: () => void;
  onRetake: () => void;
  onBack: () => void;
}

export function Verdict({ result, badgeName, passMark, ...handlers }: VerdictProps) {
  const { passed, correct = 0, total } = result;
  // 27 of 40 is 67.5 and is shown as 68%. A total that is missing or 0 gives 0 and avoids a
  // division by zero.
  const score = total ? Math.round((correct / total) * 100) : 0;
  // Unlike the score, this treats a missing total differently from 0: "You scored 0%" would be
  // wrong for answers whose figures aren't known.
  const scoreText = total === undefined ? 'We have marked your answers' : `You scored ${score}%`;
  // A small phone needs the room for the buttons.
  const isLow = useIsLow();
  // Shared by the icon and the ring, so both follow `passed` and not the score.
  const color = passed ? colors.greenVal : colors.red;
  return (
    <MintPage step="result" centred>
      <Headline
        symbol={
          <Icon
            name={passed ? 'checkmark-circle' : 'close-circle'}
            size={isLow ? 40 : 72}
            color={color}
          />
        }
        title={passed ? 'Assessment Passed!' : 'Not quite'}
        text={
          passed
            ? `You earned the ${badgeName} badge! It is now on your profile.`
            : `${scoreText} — need ${passMark}% to pass. Study and try again.`
        }
      />
      {total !== undefined && (
        <>
          <View style={styles.score}>
            <Ring pct={score} color={color} />
            <Text style={styles.correct}>{`${correct}/${total} correct`}</Text>
          </View>
          <Figures
            figures={[
              { label: 'Correct', value: correct },
              { label: 'Wrong', value: total - correct },
              { label: 'Score', value: `${score}%` },
            ]}
          />
        </>
      )}
      <View style={styles.buttons}>
        {passed ? (
          <Button title="View My Badges" onPress={handlers.onBadges} />
        ) : (
          <Button title="Retake Assessment" onPress={handlers.onRetake} />
        )}
        <Button title="Back" variant="secondary" onPress={handlers.onBack} />
      </View>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  score: { alignItems: 'center', gap: space.xs, marginBottom: space.md },
  correct: { fontSize: 14, color: colors.text2 },
  buttons: { gap: space.sm },
});
