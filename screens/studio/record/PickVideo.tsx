/*
 * Lets the member choose a video file, checks its length and size, and opens the editor with it.
 * One action does all the work and returns the parameters of two pages, which are then opened in
 * turn. If the picker is closed without a choice, there are no pages and the member stays here.
 */
import { Button } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { readFileState } from '@/platform/callBody';
import { dropCopy } from '@/platform/fileCopy';
import { pickVideo } from '@/platform/pickers';
import { withoutVideoLocation } from '@/platform/videoPlace';
import { storeForEditing } from '@/screens/studio/editClip';
import { isTooLarge, MAX_MB } from '@/services/videos/uploads';
import type { RecordProps } from './props';

const MAX_MINUTES = 3;
const LIMITS = `It can be up to ${MAX_MINUTES} minutes long and ${MAX_MB} MB.`;

/** Makes a clip from a video that the member already has. */
export function PickVideo({ params, onNavigate, onForward, onBack }: RecordProps) {
  const topic = params.topic ?? params.challenge;
  const picking = useAction(
    async () => {
      const file = await pickVideo();
      if (!file) return {};
      const { uri, durationMs = 0 } = file;
      // The length is rounded before the check: 180,400 ms counts as 180 seconds and passes,
      // 180,500 ms as 181 and is refused. An unknown length counts as 0, so then only the size can
      // rule a video out.
      const seconds = Math.round(durationMs / 1_000);
      if (seconds > MAX_MINUTES * 60 || isTooLarge((await readFileState(uri)).size)) {
        // A refused video is dropped before the error is thrown, since nothing refers to it
        // afterwards.
        await dropCopy(uri);
        throw new Error(`This video is too long or too large. ${LIMITS}`);
      }
      // Has to come before storing, so that the editor and the record page both get the address
      // returned here and not the picked one.
      const videoUri = await withoutVideoLocation(uri);
      const editorParams = await storeForEditing(videoUri, seconds, topic);
      // `returnToPreview` makes RecordScreen show HandOver for this video.
      const recordParams = { returnToPreview: true, recordedSeconds: seconds, topic, videoUri };
      return { pages: { editorParams, recordParams } };
    },
    {
      failure: 'This video could not be opened. Choose another one.',
      onDone({ pages }) {
        if (!pages) return;
        // Back from the editor then leads to the same page as after a recording.
        onForward('studio-record', pages.recordParams);
        onNavigate('studio-edit-clip', pages.editorParams);
      },
    },
  );
  return (
    <MintPage title="Choose a video" onBack={onBack} centred>
      <Headline symbol="🎞️" title="Make a clip from one of your videos" text={LIMITS} />
      {picking.problem && <Notice tone="red" text={picking.problem} />}
      <Button title="Choose a file" busy={picking.busy} onPress={() => void picking.run()} />
    </MintPage>
  );
}
