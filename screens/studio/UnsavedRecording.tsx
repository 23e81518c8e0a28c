/*
 * Offers two ways on from a recording that isn't a clip yet: open it in the editor or throw it
 * away. Editing first waits for `prepareEditor` and passes its params to `onEdit`, so opening the
 * editor is up to the parent. Discarding asks for confirmation first.
 */
import { Button, Card } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import { minutesAndSeconds } from '@/utils/dates';
import type { StudioParams } from '@/utils/routes/studio';

export type EditorParams = StudioParams['studio-edit-clip'];

interface UnsavedRecordingProps {
  seconds: number;
  topicName: string;
  /** Returns the params with which the editor opens. */
  prepareEditor: () => Promise<EditorParams>;
  onEdit: (params: EditorParams) => void;
  onDiscard: () => void;
}

/** A recording that isn't saved as a clip yet. */
export function UnsavedRecording(props: UnsavedRecordingProps) {
  const { seconds, topicName, prepareEditor, onEdit, onDiscard } = props;
  // A length of 0 is left out, so that only the name of the topic shows.
  const text = seconds > 0 ? `${minutesAndSeconds(seconds)} · ${topicName}` : topicName;
  // `onEdit` runs only after the params are ready. If preparing them fails, the member gets an
  // alert and this card stays as it is.
  const opening = useAction(prepareEditor, { alert: 'Error', onDone: onEdit });
  // Only "Discard" has a handler; "Cancel" leaves the recording alone.
  const discard = () =>
    bvAlert('Discard recording', 'You can’t get it back.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: onDiscard },
    ]);
  return (
    <Card>
      <Headline symbol="🎬" title="Your recording is not saved yet" text={text} />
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
