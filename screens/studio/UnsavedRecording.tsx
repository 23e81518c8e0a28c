import { Button, Card } from '../../member-frame/kit';
import { Headline } from '../../member-frame/kit/mint/Headline';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { space } from '../../theme/tokens';
import { minutesAndSeconds } from '../../utils/dates';
import type { StudioParams } from '../../utils/routes/studio';

type Editor = StudioParams['studio-edit-clip'];

interface UnsavedRecordingProps {
  seconds: number;
  topic: string;
  /** Returns the params with which the editor opens. */
  prepare: () => Promise<Editor>;
  onEdit: (editor: Editor) => void;
  onDiscard: () => void;
}

/** A recording that isn't saved as a clip yet. */
export function UnsavedRecording(props: UnsavedRecordingProps) {
  const { seconds, topic, prepare, onEdit, onDiscard } = props;
  const length = seconds > 0 ? `${minutesAndSeconds(seconds)} · ` : '';
  const opening = useAction(prepare, { alert: 'Error', onDone: onEdit });
  const discard = () =>
    bvAlert('Discard recording', 'You can’t get it back.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: onDiscard },
    ]);
  return (
    <Card>
      <Headline symbol="🎬" title="Your recording is not saved yet" text={`${length}${topic}`} />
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
