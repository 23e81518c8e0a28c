import { StyleSheet } from 'react-native';
import { CONTINUED_ELSEWHERE } from '@/member-frame/data/rounds';
import { Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';

const NO_REWARDS = 'No rewards for this round';

/** For a round that was refused after the reply to the first submission was lost. */
export const PERHAPS_SAVED = 'Your round may already be saved';

interface UnsavedRoundProps {
  /** The server's message if it refused the result. */
  refusal?: string;
  /** The title above the message. */
  title?: string;
  /** The round may have been saved by an earlier submission. */
  mayBeSaved?: boolean | undefined;
  /** The round may have won the jackpot. */
  mayWin?: boolean;
  busy: boolean;
  /** Submits the round again. Pass it while nobody knows whether the round was saved. */
  onRetry?: () => void;
}

/** Shown on a result page if the round wasn't saved, or may not have been. */
export function UnsavedRound(props: UnsavedRoundProps) {
  const { refusal, title = NO_REWARDS, mayBeSaved, mayWin, busy, onRetry } = props;
  if (mayBeSaved) {
    return (
      <Notice
        tone="orange"
        title={PERHAPS_SAVED}
        text="Check your balance to see what this round paid."
      />
    );
  }
  if (refusal === CONTINUED_ELSEWHERE) return <Notice title={refusal} />;
  if (refusal !== undefined) {
    const text =
      refusal ||
      'Your result was not accepted. If you paid for this round, contact Brivano support.';
    return <Notice tone="red" icon="alert-circle" title={title} text={text} />;
  }
  if (!onRetry) return null;
  return (
    <Notice
      tone="orange"
      icon="cloud-offline-outline"
      title="We can’t tell yet whether your answers were saved"
      text={`Your answers are still here. It is safe to send them again.${mayWin ? ' Send them now, or you may miss the jackpot.' : ''}`}
    >
      <Button title="Try again" busy={busy} onPress={onRetry} style={styles.button} />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 8 } });
