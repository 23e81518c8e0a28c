import { StyleSheet } from 'react-native';
import { Button } from '../kit';
import { Notice } from '../kit/Notice';

const NO_REWARDS = 'No rewards for this round';

/** For a round that was refused after a first answer had got lost. */
export const PERHAPS_SAVED = 'Your round may be saved already';

interface UnsavedProps {
  /** The server's words when it took no result. */
  refused?: string;
  /** Stands over them. */
  title?: string;
  /** The round has a result, and this may be the second time that it was handed in. */
  maybeBefore?: boolean | undefined;
  /** It may have won the jackpot. */
  mayWin?: boolean;
  busy: boolean;
  /** Asks again, while nobody knows whether the round was handed in. */
  onRetry?: () => void;
}

/** Stays on a result until it is known what the server made of it. */
export function Unsaved(props: UnsavedProps) {
  const { refused, title = NO_REWARDS, maybeBefore, mayWin, busy, onRetry } = props;
  if (maybeBefore) {
    return (
      <Notice
        tone="orange"
        title={PERHAPS_SAVED}
        text="Check your balance to see what this round paid."
      />
    );
  }
  if (refused !== undefined) {
    const text =
      refused ||
      'Your result was not accepted. If you paid for this round, contact Brivano support.';
    return <Notice tone="red" icon="alert-circle" title={title} text={text} />;
  }
  if (!onRetry) return null;
  return (
    <Notice
      tone="orange"
      icon="cloud-offline-outline"
      title="We can't tell yet whether your answers were saved"
      text={`Your answers are still here. It is safe to send them again.${mayWin ? ' Send them now, or you may miss the jackpot.' : ''}`}
    >
      <Button title="Try again" busy={busy} onPress={onRetry} style={styles.button} />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 8 } });
