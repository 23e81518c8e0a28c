import { StyleSheet, View } from 'react-native';
import { Button, Row } from '../../../member-frame/kit';
import { Figure } from '../../../member-frame/kit/mint/Figure';
import { Headline } from '../../../member-frame/kit/mint/Headline';
import { MintPage } from '../../../member-frame/kit/mint/MintPage';
import { Icon } from '../../../platform/Icon';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';

export interface Result {
  passed: boolean;
  /** Undefined if only the result is known. */
  correct?: number;
  total?: number;
}

interface VerdictProps {
  result: Result;
  badgeName: string;
  passMark: number;
  onBadges: () => void;
  onRetake: () => void;
  onBack: () => void;
}

export function Verdict({ result, badgeName, passMark, ...handlers }: VerdictProps) {
  const { passed, correct = 0, total } = result;
  const score = total ? Math.round((correct / total) * 100) : 0;
  const scoreText = total === undefined ? 'We have marked your answers' : `You scored ${score}%`;
  const color = passed ? colors.greenVal : colors.red;
  return (
    <MintPage step="result" centred>
      <Headline
        symbol={
          <Icon name={passed ? 'checkmark-circle' : 'close-circle'} size={72} color={color} />
        }
        title={passed ? 'Assessment Passed!' : 'Not quite'}
        text={
          passed
            ? `You earned the ${badgeName} badge! It is now on your profile.`
            : `${scoreText} — need ${passMark}% to pass. Study and try again.`
        }
      />
      {total !== undefined && (
        <Row style={styles.figures}>
          <Figure
            label="Score"
            value={`${score}%`}
            note={`${correct}/${total} correct`}
            color={color}
          />
          <Figure label="Correct" value={correct} />
          <Figure label="Wrong" value={total - correct} />
        </Row>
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
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm, marginBottom: space.lg },
  buttons: { gap: space.sm },
});
