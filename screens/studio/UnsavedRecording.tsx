import { Button, Card } from '../../member-frame/kit';
import { Headline } from '../../member-frame/kit/older/Headline';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { space } from '../../theme/tokens';
import { minutesAndSeconds } from '../../utils/dates';

interface UnsavedRecordingProps {
  seconds: number;
  topic: string;
  onContinue: () => Promise<void>;
  onDiscard: () => void;
}

/** A recording that became no clip yet. */
export function UnsavedRecording({ seconds, topic, onContinue, onDiscard }: UnsavedRecordingProps) {
  const length = seconds > 0 ? `${minutesAndSeconds(seconds)} · ` : '';
  const opening = useAction(onContinue, { alert: 'Error' });
  const discard = () =>
    bvAlert('Discard recording', 'It will be gone for good.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: onDiscard },
    ]);
  return (
    <Card>
      <Headline sign="🎬" title="Your recording is not saved yet" text={`${length}${topic}`} />
      <Button
        title="Continue editing"
        busy={opening.busy}
        onPress={() => void opening.run()}
        style={{ marginBottom: space.sm }}
      />
      <Button title="Discard recording" variant="danger" onPress={discard} />
    </Card>
  );
}
