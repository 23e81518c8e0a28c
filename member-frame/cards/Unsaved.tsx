import { StyleSheet } from 'react-native';
import { Button } from '../kit';
import { Notice } from '../kit/Notice';

const NO_REWARDS = 'No rewards for this round';

interface UnsavedProps {
  /** The server's words when it took no result. */
  refused?: string;
  /** Stands over them. */
  title?: string;
  busy: boolean;
  /** Asks again, while nobody knows whether the round was handed in. */
  onRetry?: () => void;
}

/** Stays on a result until it is known what the server made of it. */
export function Unsaved({ refused, title = NO_REWARDS, busy, onRetry }: UnsavedProps) {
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
      text="Your answers are still here. Sending them again does no harm."
    >
      <Button title="Try again" busy={busy} onPress={onRetry} style={styles.button} />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 8 } });
