/*
 * Saves what the member chose on the edit page, as a new draft or as a change to a clip that has
 * an id. A new draft goes through `makeVideo`, which processes and checks the file, then
 * `makeClip`, which creates the clip at the server, and then the link, the gallery and the upload.
 * The original recording is dropped last, so a failure on the way leaves something to try again
 * with. The request is noted before it is sent, so that a save without a reply doesn't lead to a
 * second clip. A saved clip has just its fields updated, as its video can't change.
 */
import { useRef, useState } from 'react';
import { account, forThisAccount, isResultUnknown } from '@/api/account';
import { mediaSource } from '@/api/media';
import {
  type Clip,
  type ClipEdit,
  type NewClip,
  readMyClips,
  saveClip,
  updateClip,
} from '@/member-frame/data/clips';
import { useIsOpen } from '@/member-frame/kit/historyStep';
import { resultOrFind } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { readFileState } from '@/platform/callBody';
import { addToGallery, askToAddToGallery, hasGallery } from '@/platform/exportedFiles';
import { readBase64 } from '@/platform/keptFiles';
import { downloadMemberFile, dropMemberFile } from '@/platform/memberFiles';
import { isOnPhone, videoSource } from '@/screens/studio/clipVideo';
import { savingName } from '@/screens/studio/editClip';
import { bvAlert } from '@/services/alert';
import { inFlight } from '@/services/inFlight';
import { unfinishedWork } from '@/services/unfinishedWork';
import {
  changeVideo,
  dropVideo,
  findVideo,
  type KeptVideo,
  keepVideo,
  keptVideos,
  linkVideo,
  type SentClip,
} from '@/services/videos/keptVideos';
import { findCreatedClip, inMegabytes, isTooLarge, uploadManager } from '@/services/videos/uploads';
import { messageOf } from '@/utils/failure';
import { number, record } from '@/utils/json';
import { Refused } from '@/utils/reply';
import { type Edit, frameTime, isCut, NO_EFFECT } from './edit';
import { extractCover, type ProcessVideoResult, processVideo } from './processVideo';

/**
 * Added to the alert if no copy of the video could be kept. The upload then reads the file from
 * where it was made.
 */
const NO_ROOM = 'Your phone is full. Keep Brivano open until the video has been uploaded.';

const UPLOADED = 'Video saved to your gallery and uploaded to Brivano.';
const ON_ITS_WAY = 'Video saved to your gallery. It is still being uploaded to Brivano.';

interface SavingArgs {
  clip: Clip;
  /**
   * Of unknown shape. Its id is read with `record` and `number` when the clip is made.
   */
  topic: unknown;
  label: string;
  /**
   * In seconds, for the whole video before any cut.
   */
  length: number;
  /**
   * Empty if there is no video. The clip is then saved without one.
   */
  videoUri: string;
  /**
   * Undefined if the recording is not among the kept videos.
   */
  recordingId: number | undefined;
  /**
   * A promise, so the page can open before the code is known. Processing waits for it, and a
   * rejection ends the save.
   */
  code: Promise<string>;
  /** Opens the next page. */
  onSaved: () => void;
}

/** Saves the clip. `download` also saves the video in the phone's gallery. */
export function useSaving(args: SavingArgs) {
  const { clip, topic, label, length, videoUri, code, onSaved } = args;
  // True while the video is being processed. `busy` lasts for the whole save.
  const [isProcessing, setProcessing] = useState(false);
  const isOpen = useIsOpen();
  // The last request to create a clip. It is the only note of it if the recording isn't stored,
  // and it is lost when the page closes. For a stored recording, the same request is also written
  // to the kept video.
  const sentClip = useRef<SentClip>(undefined);

  /** Creates the clip, or changes the one that an earlier request without a reply has created. */
  async function makeClip(
    newClip: NewClip,
    edit: ClipEdit,
    videoId: number | undefined,
    recording: KeptVideo | undefined,
  ) {
    const earlierRequest = recording?.sent ?? sentClip.current;
    const existing = earlierRequest && (await findCreatedClip(earlierRequest));
    if (existing) {
      // The member may have changed something since then.
      await updateClip(existing.id, edit);
      return existing;
    }
    // The highest id before the request, or 0 without clips. If it is 6, a clip with id 7 can be
    // the one this request made. A retry keeps the earlier number, because a fresh one could
    // already include the clip that it looks for.
    const newestId =
      earlierRequest?.newest ?? Math.max(0, ...(await readMyClips()).map(({ id }) => id));
    const { caption, topic_name } = newClip;
    const request = { caption, topic_name, newest: newestId, video: videoId };
    // Both notes are made before sending. If the app closed between sending and noting, the next
    // save would know nothing of the request.
    sentClip.current = request;
    if (recording) await changeVideo(recording, { sent: request });
    // If the result of the request is in doubt, the clip is looked for before the save counts as
    // failed.
    return resultOrFind(saveClip(newClip), () => findCreatedClip(request));
  }

  /**
   * Tells other pages that the recording is being saved. `work` must not ask the member anything: if
   * they never answer, the recording stays hidden.
   */
  const markAsSaving = <T>(work: () => Promise<T>): Promise<T> =>
    inFlight.send(savingName(args.recordingId), work);

  async function processRecording(edit: Edit): Promise<ProcessVideoResult> {
    setProcessing(true);
    // With a length of 30, a range of 5 to 30 is passed on as a cut. The full range of 0 to 30 is
    // left out, so the cut step is skipped.
    const range = isCut(edit, length) ? { trimStart: edit.start, trimEnd: edit.end } : {};
    const { text: overlayText, effect } = edit;
    return markAsSaving(async () => {
      const referralCode = await code;
      const video = { inputUri: videoUri, ...range, overlayText, effect, referralCode };
      return forThisAccount(processVideo(video));
    }).finally(() => setProcessing(false));
  }

  /**
   * Returns the video to save, and which part of the recording it shows. Returns `undefined` if the
   * cut failed and the member doesn't want to save the whole recording.
   */
  async function makeVideo(edit: Edit) {
    const result = videoUri ? await processRecording(edit) : undefined;
    // The part to cut out may be private, so the member is asked first.
    if (result?.cutFailed && !(await askToSaveWhole(result.error))) return undefined;
    // Processing could not start, but no cut was asked for, so the original shows nothing
    // unwanted. The save goes on once the alert is closed.
    if (result && !result.success && !result.cutFailed) {
      await alertAndWait(
        'Processing Failed',
        result.error ?? 'Could not process video. Saving original.',
      );
    }
    const outputUri = result?.outputUri ?? videoUri;
    if (outputUri) await checkFile(outputUri);
    // If the member agreed to the whole recording, the times must cover all of it, or the clip's
    // duration and cover would not match the file.
    const isPart = result?.success && !result.cutFailed && isCut(edit, length);
    return isPart
      ? { outputUri, start: edit.start, end: edit.end }
      : { outputUri, start: 0, end: length };
  }

  // Creates the draft and returns the texts of the final alert. Undefined means that nothing was
  // saved and the page stays as it is: the member cancelled, or the session changed.
  async function saveNew(edit: Edit, isDownload: boolean): Promise<AlertTexts | undefined> {
    // Taken before the slow work, to be compared with the number after it.
    const sessionNumber = account.sessionNumber();
    // Another tab may have saved or discarded the recording.
    await unfinishedWork.read();
    const recording = keptVideos().find(({ id }) => id === args.recordingId);
    // A member who left while the recording was being saved can come back to this page.
    if (args.recordingId && (!recording || recording.clipId)) {
      throw new Error('This recording was already saved or discarded. Look in My clips.');
    }
    // Stays outside `markAsSaving`, because it may ask the member a question.
    const result = await makeVideo(edit);
    if (!result) return undefined;
    return markAsSaving(async () => {
      const { outputUri, start, end } = result;
      // Times in the cut video count from its own start. Frame 3 of 30 seconds is at 12.857, so
      // after a cut of 5 seconds it is at 7.857. A frame that was cut away moves to the nearest
      // edge: with a start of 15 it becomes 0, and with a range of 0 to 10 it becomes 10.
      const coverAt = Math.min(
        Math.max(frameTime(edit.coverFrame, length) - start, 0),
        end - start,
      );
      const cover = await coverOf(outputUri, coverAt);

      // Processing takes minutes. Another member may have signed in since.
      if (account.sessionNumber() !== sessionNumber) return undefined;
      const details = { seconds: end - start, topic, of: recording?.id };
      // A failure to keep the file, such as a full phone, gives undefined and doesn't stop the
      // save.
      const keep = async () =>
        outputUri ? keepVideo(outputUri, details).catch(() => undefined) : undefined;
      // The original recording is kept until its clip is saved.
      const keptVideo = outputUri === videoUri ? recording : await keep();
      // Shared by both paths of `makeClip`: part of a new clip, or the update of one that was
      // found.
      const fields = fieldsOf(edit, cover);
      const newClip = {
        ...fields,
        topic_id: number(record(topic).id),
        topic_name: label,
        duration: end - start,
        video_local_uri: (keptVideo && (await findVideo(keptVideo))) || outputUri,
      };
      const draft = await makeClip(newClip, fields, keptVideo?.id, recording).catch(
        async (error) => {
          // Without a clear answer, the clip may exist. The processed video then stays, because
          // the request stored with the recording refers to it by id.
          const mayBeSaved = recording && isResultUnknown(error);
          // Otherwise the processed copy goes, as the next try makes a new one. The recording
          // itself is not dropped here.
          if (keptVideo && keptVideo !== recording && !mayBeSaved) await dropVideo(keptVideo);
          // The server said no, so the stored request is removed. A page opened later then doesn't
          // search for a clip of that request.
          if (recording && error instanceof Refused)
            await changeVideo(recording, { sent: undefined });
          throw error;
        },
      );
      // Keeps the video now if that failed before, or if the recording was never stored. The
      // latter waits for the clip, because keeping moves the file and a refused save must leave it
      // in place.
      const video = keptVideo || (await keep());
      if (video) await linkVideo(video, draft);
      // Comes before the upload and before the recording is dropped, since either can remove the
      // file that the gallery reads.
      const [title, message] = (isDownload && (await putIntoGallery(videoUri, ON_ITS_WAY))) || [
        'Saved!',
        `Clip "${draft.name}" saved to your drafts.`,
      ];
      const uri = (video && (await findVideo(video))) || outputUri;
      if (uri) uploadManager.enqueue(draft.id, uri, `${draft.name}.mp4`);
      // If the recording itself is the clip's video, it is still needed for the upload.
      if (recording && recording !== video) await dropVideo(recording);
      return [title, uri && !video ? `${message} ${NO_ROOM}` : message];
    });
  }

  async function saveAgain(edit: Edit, isDownload: boolean): Promise<AlertTexts> {
    const source = videoSource(videoUri);
    // A new picture is made just for another frame. Otherwise the field is sent empty.
    const isSameFrame = edit.coverFrame === clip.cover_frame;
    const cover = isSameFrame ? '' : await coverOf(source?.uri, frameTime(edit.coverFrame, length));
    await updateClip(clip.id, fieldsOf(edit, cover));
    // A video on this phone goes straight to the gallery. One that is at the server is downloaded
    // first.
    const saveToGallery = () =>
      isOnPhone(videoUri) ? putIntoGallery(videoUri, ON_ITS_WAY) : putClipIntoGallery(clip);
    const alertTexts = isDownload && (await saveToGallery());
    return alertTexts || ['Updated!', 'Your clip has been updated.'];
  }

  // The clip's id decides the path: with one it is updated, without one it is created.
  const saving = useAction(
    async (edit: Edit, isDownload: boolean) => {
      const alertTexts = await (clip.id ? saveAgain(edit, isDownload) : saveNew(edit, isDownload));
      if (!alertTexts) return;
      bvAlert(...alertTexts);
      // The save can outlast the page. If the member has left it, the alert still appears, but
      // they are not moved to another page.
      if (isOpen()) onSaved();
    },
    { alert: 'Error', failure: clip.id ? 'Could not update' : 'Could not save' },
  );

  return {
    isProcessing,
    busy: saving.busy,
    save: (edit: Edit) => saving.run(edit, false),
    download(edit: Edit): void {
      // Checked before the save begins, so a download that can't work doesn't save the clip
      // either.
      if (!videoUri) bvAlert('Info', 'No video recorded.');
      else if (!hasGallery) bvAlert('Info', 'Available on mobile app only.');
      else void saving.run(edit, true);
    },
  };
}

/** The title and text of the last alert. */
type AlertTexts = [title: string, words: string];

/**
 * One text fills both the caption and the overlay. "Original" is sent as an empty string, which
 * `firstEdit` turns back into "Original".
 */
const fieldsOf = (edit: Edit, cover_b64: string): ClipEdit => ({
  caption: edit.text,
  overlay_text: edit.text,
  selected_effect: edit.effect === NO_EFFECT ? '' : edit.effect,
  selected_music: edit.music,
  caption_on: edit.captionOn,
  cover_frame: edit.coverFrame,
  cover_b64,
});

/** Throws if the video could never be uploaded. Its clip is then not saved. */
async function checkFile(uri: string): Promise<void> {
  // If the state can't be read, the file counts as present with size 0, so a failed check doesn't
  // block the save.
  const { exists, size } = await readFileState(uri).catch(() => ({ exists: true, size: 0 }));
  if (!exists) throw new Error('Video file not found');
  if (isTooLarge(size)) throw new Error(`Video too large (${inMegabytes(size)} MB)`);
}

/**
 * Returns an empty string if there is no video, no picture or no readable file. A missing cover
 * doesn't stop the save.
 */
async function coverOf(uri: string | undefined, seconds: number): Promise<string> {
  const cover = uri && (await extractCover(uri, seconds));
  return cover ? readBase64(cover).catch(() => '') : '';
}

/** Resolves when the member has closed the alert. Until then, another alert would replace it. */
const alertAndWait = (title: string, text: string): Promise<void> =>
  new Promise((done) => {
    bvAlert(title, text, [{ text: 'OK', style: 'cancel', onPress: () => done() }]);
  });

const askToSaveWhole = (reason = ''): Promise<boolean> =>
  new Promise((done) => {
    const question = 'The cut could not be made. Save the whole recording?';
    // The reason and the question are separated by an empty line. An empty reason is filtered out,
    // so the text then starts with the question.
    bvAlert('Processing Failed', [reason, question].filter(Boolean).join('\n\n'), [
      { text: 'Cancel', style: 'cancel', onPress: () => done(false) },
      { text: 'Save whole recording', onPress: () => done(true) },
    ]);
  });

/**
 * Returns its failures as alert texts and doesn't throw, because the clip has already been saved
 * by then. An error here would make the whole save look failed.
 */
async function putIntoGallery(uri: string, message: string): Promise<AlertTexts> {
  try {
    const { granted } = await askToAddToGallery();
    if (!granted) return ['Permission', 'Media library access required.'];
    await addToGallery(uri, `brivano-${Date.now()}.mp4`);
    return ['Saved!', message];
  } catch (error) {
    return ['Error', messageOf(error)];
  }
}

/** Downloads the video first, because the phone deletes it once it is uploaded. */
async function putClipIntoGallery({ id, video_url }: Clip): Promise<AlertTexts> {
  const source = mediaSource(video_url);
  // Worked out once, so that the file deleted at the end is the one that was downloaded, even if
  // the account changes meanwhile.
  const fileArgs = [String(account.uid()), `clip-${id}.mp4`] as const;
  try {
    const copy = source && (await downloadMemberFile(...fileArgs, source));
    if (!copy || !('uri' in copy)) return ['Error', 'The video could not be downloaded.'];
    // The `await` matters: without it, `finally` would delete the download while the gallery may
    // still be reading it.
    return await putIntoGallery(copy.uri, UPLOADED);
  } catch (error) {
    return ['Error', messageOf(error)];
  } finally {
    // The gallery has its own copy by now, or the download failed. An error while deleting is
    // ignored, so that it doesn't replace the result.
    await dropMemberFile(...fileArgs).catch(() => undefined);
  }
}
