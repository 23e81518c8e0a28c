/*
 * Renders a page with no state of its own: the caller's `unsent` object supplies the problem text,
 * the busy flag and the function that sends again, while `onBack` handles leaving. The red notice
 * appears only when `problem` holds text, and the buttons are there in either case.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { space } from '@/theme/tokens';
import type { Unsent } from './usePaidAnswers';

/** Shown while nobody knows whether the answers to a paid attempt have arrived. */
export function UnsentAnswers({ unsent, onBack }: { unsent: Unsent; onBack: () => void }) {
  return (
    <MintPage step="not sent" centred>
      <Headline
        symbol="📡"
        title="We don’t have your result yet"
        text="Your answers are still on this phone. Send them again in a moment. You won’t pay again."
      />
      {unsent.problem && <Notice tone="red" text={unsent.problem} />}
      <View style={styles.buttons}>
        <Button title="Send again" busy={unsent.busy} onPress={unsent.sendAgain} />
        <Button title="Leave" variant="secondary" onPress={onBack} />
      </View>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: space.sm },
});
