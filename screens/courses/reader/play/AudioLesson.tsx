/*
 * Plays an audio lesson and shows its transcript below. When useLessonFile has supplied an
 * address, an effect opens a track for it and puts the track into the player's controls, and the
 * status reports of the track flow back into the player's state. The buttons work through the
 * player and stay disabled until the track is open. The sleep timer comes from the parent and is
 * checked with each status report.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';
import type { Course, Lesson } from '@/member-frame/data/courses';
import { Button, Card } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { openTrack, type Track } from '@/platform/sound';
import { bundledCourseCover } from '@/screens/courses/cover';
import { c, radius, space, type } from '@/theme/tokens';
import { useLessonFile } from './lessonFile';
import { PlayerButton } from './PlayerButton';
import { SeekTrack } from './SeekTrack';
import { SleepRow } from './SleepRow';
import { Transcript } from './Transcript';
import { usePlayer } from './usePlayer';
import type { SleepTimer } from './useSleepTimer';

interface AudioLessonProps {
  course: Course;
  lesson: Lesson;
  /**
   * Its minutes are 0 while it is off.
   */
  timer: SleepTimer;
}

export default function AudioLesson(props: AudioLessonProps) {
  const { lesson } = props;
  // Checked outside Player, so that its hooks don't start a download for a lesson without a file.
  if (!lesson.mediaUrl) {
    return <Note icon="volume-mute-outline" title="This lesson has no audio yet" />;
  }
  return (
    <>
      <Player {...props} />
      <Transcript text={lesson.transcript} />
      <Text style={styles.about}>
        Your listening position is saved on this device. The transcript is not timed to the audio,
        and chapters and notes are not available for this lesson.
      </Text>
    </>
  );
}

function Player({ course, lesson, timer }: AudioLessonProps) {
  const file = useLessonFile(lesson, extensionOf(lesson.fileName), 'audio');
  // Stays undefined until the download has succeeded, which keeps the effect below from opening a
  // track.
  const uri = file.loading || file.error ? undefined : file.data;
  const player = usePlayer(lesson.id);
  const [state, setState] = useState<'opening' | 'open' | 'broken'>('opening');
  const [isSleepRowOpen, setSleepRowOpen] = useState(false);
  // An effect event sees the current timer and player without being a dependency of the effect, so
  // choosing a sleep time doesn't open the track again.
  const onStatus = useEffectEvent((status: Parameters<Parameters<typeof openTrack>[1]>[0]) => {
    // A status can lack a duration. The last known one is then kept: 0 after 300 leaves 300.
    player.setStatus((previous) => ({ ...status, duration: status.duration || previous.duration }));
    // The pause depends on status reports, so it comes with the first one for which endIfOver
    // returns true.
    if (timer.endIfOver()) player.controls.current?.pause();
  });

  const { controls } = player;
  // The state goes from opening to open or broken. The cleanup sets it back to opening, so another
  // address starts again with disabled buttons.
  useEffect(() => {
    if (!uri) return;
    let isOpen = true;
    let track: Track | undefined;
    // Serves both as the callback for openTrack and as the handler for its rejected promise. After
    // the cleanup it does nothing, so an old track can't mark a new one as broken.
    const onFail = () => {
      if (isOpen) setState('broken');
    };
    openTrack(
      uri,
      (status) => {
        if (isOpen) onStatus(status);
      },
      onFail,
    ).then((newTrack) => {
      // The cleanup may have run while the track was still opening, when it had nothing to
      // release. The late track is released here instead, or it would stay open with nobody
      // holding it.
      if (!isOpen) return newTrack.release();
      track = newTrack;
      controls.current = newTrack;
      setState('open');
    }, onFail);
    return () => {
      isOpen = false;
      // Cleared before the release, so that the controls no longer point to a track that is being
      // released.
      controls.current = null;
      track?.release();
      setState('opening');
    };
  }, [uri, controls]);

  // Both kinds of failure are retried through the file. While it loads again, uri is undefined,
  // which runs the cleanup and so ends the broken state.
  if (file.error || state === 'broken') {
    return (
      <Note
        icon="volume-mute-outline"
        title="This lesson could not be loaded"
        text={file.error ?? 'This audio could not be played on this device.'}
      >
        <Button title="Try again" onPress={file.reload} />
      </Note>
    );
  }
  const { playing, speed } = player;
  // Both conditions are needed: when uri goes away, the state is still open in that render, until
  // the cleanup has run.
  const isReady = uri !== undefined && state === 'open';
  // The topic decides the picture, or the course name if the topic is empty. If neither leads to a
  // bundled picture, a headset icon takes its place.
  const picture = bundledCourseCover(course.topic || course.name);
  return (
    <Card>
      {picture ? (
        <Image source={picture} resizeMode="cover" style={styles.cover} />
      ) : (
        <View style={[styles.cover, styles.blank]}>
          <Icon name="headset" size={64} color={c.green} />
        </View>
      )}
      <Text style={type.h3}>{lesson.name}</Text>
      {course.name !== '' && <Text style={type.small}>{course.name}</Text>}
      <SeekTrack player={player} disabled={!isReady} />
      <View style={styles.bar}>
        <PlayerButton
          label={`Playback speed ${speed} times`}
          text={`${speed}×`}
          disabled={!isReady}
          onPress={player.changeSpeed}
        />
        <PlayerButton
          label="Back 15 seconds"
          icon="play-back"
          disabled={!isReady}
          onPress={player.skipBack}
        />
        <PlayerButton
          isMain
          label={playing ? 'Pause' : 'Play'}
          icon={isReady ? (playing ? 'pause' : 'play') : undefined}
          isOn={playing}
          disabled={!isReady}
          onPress={player.togglePlaying}
        >
          {!isReady && <ActivityIndicator color={c.white} />}
        </PlayerButton>
        <PlayerButton
          label="Forward 15 seconds"
          icon="play-forward"
          disabled={!isReady}
          onPress={player.skipForward}
        />
        <PlayerButton
          label={timer.minutes ? `Sleep timer, ${timer.minutes} minutes` : 'Sleep timer, off'}
          icon={timer.minutes ? 'moon' : 'moon-outline'}
          isOn={timer.minutes > 0}
          expanded={isSleepRowOpen}
          onPress={() => setSleepRowOpen(!isSleepRowOpen)}
        />
      </View>
      {isSleepRowOpen && (
        <SleepRow
          minutes={timer.minutes}
          onChoose={(minutes) => {
            timer.setMinutes(minutes);
            setSleepRowOpen(false);
          }}
        />
      )}
      {file.loading && <Text style={styles.waiting}>Downloading the audio…</Text>}
    </Card>
  );
}

/** Returns a safe file extension, because it becomes part of a file name on this phone. */
export function extensionOf(fileName = ''): string {
  // Accepts one to five letters or digits after the last dot, at the very end. "Talk.M4A" gives
  // "m4a", while "talk" and "talk.flac-1" don't match and give "mp3".
  return /\.([a-z0-9]{1,5})$/i.exec(fileName)?.[1]?.toLowerCase() ?? 'mp3';
}

interface NoteProps {
  icon: IconName;
  title: string;
  text?: string;
  children?: ReactNode;
}

function Note({ icon, title, text, children }: NoteProps) {
  return (
    <Card style={styles.note}>
      <Icon name={icon} size={32} color={c.muted} />
      <Text style={type.h3}>{title}</Text>
      {text && <Text style={styles.words}>{text}</Text>}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  cover: { width: '100%', height: 220, marginBottom: space.md, borderRadius: radius.sm },
  blank: { alignItems: 'center', justifyContent: 'center', backgroundColor: c.greenSoft },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  waiting: { ...type.small, marginTop: space.sm, textAlign: 'center' },
  about: { ...type.small, marginBottom: space.md, lineHeight: 19 },
  note: { alignItems: 'center', gap: space.sm, paddingVertical: space.xl },
  words: { ...type.small, textAlign: 'center' },
});
