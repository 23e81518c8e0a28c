/*
 * Prepares a finished recording for the editor and goes there. On a first visit this happens by
 * itself, behind a loading state, and the page with the choices appears only if it fails. A
 * restored visit shows that page at once and goes back if nothing is left to do. Both wait until
 * no save of the same recording is under way.
 */
import { LoadingState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { readFileState } from '@/platform/callBody';
import { savingName, storeForEditing, topicNameOf } from '@/screens/studio/editClip';
import { type EditorParams, UnsavedRecording } from '@/screens/studio/UnsavedRecording';
import { inFlight } from '@/services/inFlight';
import { discardVideo, useKeptVideos } from '@/services/videos/keptVideos';
import { number, text } from '@/utils/json';
import { useStore } from '@/utils/store';
import type { RecordProps } from './props';

/** Opens the editor with a finished recording. Members who come back can edit or discard it. */
export function HandOver({ params, isRestored, onNavigate, onBack }: RecordProps) {
  const { topic } = params;
  const uri = text(params.videoUri);
  const seconds = number(params.recordedSeconds);
  // Found by the address it was kept from. Undefined if there is no such video; then there is
  // nothing to discard, and checkVideo looks at the file itself.
  const video = useKeptVideos().find((one) => one.from === uri);
  /** The member has left the editor while it was saving. */
  const isSaving = useStore(inFlight.names, (names) => names.has(savingName(video?.id)));

  // Shared by the automatic opening and by UnsavedRecording, so both use the same address, length
  // and topic.
  const prepareEditor = () => storeForEditing(uri, seconds, topic);
  const edit = (editorParams: EditorParams) => onNavigate('studio-edit-clip', editorParams);
  const { run: openEditor, problem } = useAction(prepareEditor, { alert: 'Error', onDone: edit });
  const { run: discard } = useAction(async () => video && discardVideo(video), { onDone: onBack });
  /** Goes back if the clip is saved or its recording is gone. */
  const { run: checkVideo } = useAction(
    async () => ({ isOver: video ? video.clipId : uri && !(await readFileState(uri)).exists }),
    { onDone: ({ isOver }) => isOver && onBack() },
  );
  // A restored visit must not open the editor again, or going back from it would lead straight
  // into it once more.
  useEffectWhen(!isSaving, () => void (isRestored ? checkVideo() : openEditor()));

  if (!isRestored && !problem) return <LoadingState />;
  return (
    <MintPage title="Recording" onBack={onBack} centred>
      {isSaving ? (
        <LoadingState label="Saving..." />
      ) : (
        <UnsavedRecording
          seconds={seconds}
          topicName={topicNameOf(topic)}
          prepareEditor={prepareEditor}
          onEdit={edit}
          onDiscard={discard}
        />
      )}
    </MintPage>
  );
}
