/*
 * Decides what a video lesson shows: a note if there is no file to play, or else the video with
 * its transcript. `Video` gets the file through `useLessonFile` and hands its uri to `VideoStage`.
 */
import { StyleSheet, Text } from 'react-native';
import type { Lesson } from '@/member-frame/data/courses';
import { Button } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import { Frame, FrameNote } from './Frame';
import { useLessonFile } from './lessonFile';
import { Transcript } from './Transcript';
import { VideoStage } from './VideoStage';

export default function VideoLesson({ lesson }: { lesson: Lesson }) {
  const { videoSource, mediaUrl, transcript = '' } = lesson;
  if (videoSource) {
    return (
      <Frame>
        <FrameNote
          icon="link-outline"
          title="This lesson is hosted elsewhere"
          text={`Brivano plays lesson files it serves itself. A ${videoSource} lesson needs a player this version does not have.`}
        />
      </Frame>
    );
  }
  // Comes after the check of `videoSource`, so a lesson hosted elsewhere gets its own note even if
  // it has no `mediaUrl`.
  if (!mediaUrl) {
    return (
      <Frame>
        <FrameNote icon="videocam-off-outline" title="This lesson has no video yet" />
      </Frame>
    );
  }
  // Trimmed as in `Transcript`, so the note names the transcript as missing exactly when no card
  // is shown.
  const missingText = transcript.trim()
    ? 'Captions and chapters'
    : 'Captions, chapters and a transcript';
  return (
    <>
      <Video lesson={lesson} />
      <Transcript text={transcript} />
      <Text style={styles.note}>
        {`The video is downloaded before it plays, and your place in it is saved on this device. ${missingText} are not available for this lesson.`}
      </Text>
    </>
  );
}

/**
 * A component of its own, so that the hook, and with it the download, only starts for lessons that
 * passed both checks above.
 */
function Video({ lesson }: { lesson: Lesson }) {
  const { data, loading, error, reload } = useLessonFile(lesson, 'mp4', 'video');
  if (data && !loading && !error) return <VideoStage uri={data} lessonId={lesson.id} />;
  return (
    <Frame>
      {error ? (
        <FrameNote icon="alert-circle-outline" title={error}>
          <Button title="Try again" onPress={reload} />
        </FrameNote>
      ) : (
        <FrameNote title="Downloading the video…" />
      )}
    </Frame>
  );
}

const styles = StyleSheet.create({
  note: { ...type.small, marginVertical: space.md, lineHeight: 19 },
});
