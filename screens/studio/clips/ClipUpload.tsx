import { useState } from 'react';
import { Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { isSavingClip } from '@/screens/studio/editClip';
import { inFlight } from '@/services/inFlight';
import { useKeptVideos } from '@/services/videos/keptVideos';
import { uploadJobs } from '@/services/videos/uploadJobs';
import { uploadManager } from '@/services/videos/uploads';
import { text } from '@/utils/json';
import { useStore } from '@/utils/store';

/**
 * For a clip whose video the server doesn't have: says what is happening, and can upload it again.
 */
export function ClipUpload({ clipId }: { clipId: number }) {
  const video = useKeptVideos().find((one) => one.clipId === clipId);
  const status = useStore(
    uploadJobs,
    (jobs) => jobs.find((job) => job.clipId === clipId)?.status ?? 'failed',
  );
  const isSaving = useStore(inFlight.names, isSavingClip);
  // The list may not load again after the upload, and the phone no longer has the video.
  const [isUploaded, setUploaded] = useState(false);
  if (status === 'done' && !isUploaded) setUploaded(true);
  if (isUploaded) return null;
  // The upload begins once the clip is saved.
  if (status !== 'failed' || (!video && isSaving)) {
    return <Notice text="The video of this clip is still being uploaded." />;
  }
  if (!video)
    return (
      <Notice
        tone="grey"
        text="The video of this clip isn’t on this phone. If you recorded it on another phone, open Brivano there."
      />
    );
  return (
    <Notice
      tone="orange"
      title="The video of this clip has not been uploaded yet."
      text={text(video.refused) || undefined}
    >
      <Button title="Upload again" onPress={() => void uploadManager.retry(clipId)} />
    </Notice>
  );
}
