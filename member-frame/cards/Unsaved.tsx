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
        text="The first answer got lost. Your balance shows what the round has paid."
      />
    );
  }
  if (refused !== undefined) {
    const text = refused || 'The server did not take this result.';
    return <Notice tone="red" icon="alert-circle" title={title} text={text} />;
  }
  if (!onRetry) return null;
  return (
    <Notice
      tone="orange"
      icon="cloud-offline-outline"
      title="We can't tell yet whether your answers were saved"
      text={`Your answers are still here. Sending them again does no harm.${mayWin ? ' The jackpot doesn’t wait for ever.' : ''}`}
    >
      <Button title="Try again" busy={busy} onPress={onRetry} style={styles.button} />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 8 } });
