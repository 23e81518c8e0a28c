import { StyleSheet, View } from 'react-native';
import { space } from '../../theme/tokens';
import { Button } from '../kit';
import { Headline } from '../kit/mint/Headline';
import { MintPage } from '../kit/mint/MintPage';
import type { Unsent } from './usePaidAnswers';

/** Shown if the answers to a paid attempt couldn't be submitted. */
export function UnsentAnswers({ unsent, onBack }: { unsent: Unsent; onBack: () => void }) {
  const { problem = '', busy, again } = unsent;
  const why = busy ? 'One moment.' : problem;
  return (
    <MintPage step="not sent" centred>
      <Headline
        sign="📡"
        title="Your answers were not sent"
        text={`${why} They are still here: send them again to get your result.`.trim()}
      />
      <View style={styles.buttons}>
        <Button title="Send again" busy={busy} onPress={again} />
        <Button title="Leave" variant="secondary" onPress={onBack} />
      </View>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: space.sm },
});
