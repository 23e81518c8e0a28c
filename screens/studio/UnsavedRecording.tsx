import { Button, Card } from '../../member-frame/kit';
import { Headline } from '../../member-frame/kit/older/Headline';
import { bvAlert } from '../../services/alert';
import { space } from '../../theme/tokens';
import { minutesAndSeconds } from '../../utils/dates';

interface UnsavedRecordingProps {
  seconds: number;
  topic: string;
  onContinue: () => void;
  onDiscard: () => void;
}

/** A recording that became no clip yet. */
export function UnsavedRecording({ seconds, topic, onContinue, onDiscard }: UnsavedRecordingProps) {
  const length = seconds > 0 ? `${minutesAndSeconds(seconds)} · ` : '';
  const discard = () =>
    bvAlert('Discard recording', 'It will be gone for good.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: onDiscard },
    ]);
  return (
    <Card>
      <Headline sign="🎬" title="Your recording is not saved yet" text={`${length}${topic}`} />
      <Button title="Continue editing" onPress={onContinue} style={{ marginBottom: space.sm }} />
      <Button title="Discard recording" variant="danger" onPress={discard} />
    </Card>
  );
}
