/*
 * Shows the state of a running voice note and, once the finger is off the microphone, the buttons
 * to delete, pause, resume or send it. It owns no recorder: it calls the functions that
 * `useRecording` gave to the composer, and the new phase comes back through the props. Only the
 * count of seconds is kept here, read from the recorder by a timer.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';
import type { useRecording } from './useRecording';

/**
 * More often than once a second, so that a new second shows at most about 200 ms late.
 */
const LOOK_EVERY_MS = 200;

interface RecordingProps {
  /**
   * Must be the composer's own object. A second call of `useRecording` would have a separate
   * recorder.
   */
  recording: ReturnType<typeof useRecording>;
}

/** Replaces the input while a voice note is being recorded. */
export function Recording({ recording }: RecordingProps) {
  const { phase, sendRecording, stopRecording, toggleRecordPause } = recording;
  const isPaused = phase === 'paused';
  const isHeld = phase === 'held';
  const seconds = useSeconds(recording.lengthMs);
  const stateText = isPaused ? `Paused ${seconds}s` : `Recording ${seconds}s`;
  // While the microphone is held, releasing it ends the press, so no buttons are offered.
  return (
    <>
      {!isHeld && (
        // Away from the other buttons, so that a tap beside them doesn't delete the recording.
        <Control
          label="Delete recording"
          icon="trash"
          color={c.red}
          onPress={() => void stopRecording('delete')}
        />
      )}
      <View style={[styles.dot, isPaused && styles.still]} />
      <Text numberOfLines={1} style={styles.text}>
        {isHeld ? `${stateText} — release to send` : stateText}
      </Text>
      {!isHeld && (
        <>
          <Control
            label={isPaused ? 'Resume recording' : 'Pause recording'}
            icon={isPaused ? 'play' : 'pause'}
            onPress={toggleRecordPause}
          />
          <Control label="Send voice note" icon="send" color={c.green} onPress={sendRecording} />
        </>
      )}
    </>
  );
}

/** Counts the seconds here, so that only the component that shows them renders again. */
function useSeconds(lengthMs: () => number): number {
  const [seconds, setSeconds] = useState(0);
  // The length is read from the recorder, not added up here. If `lengthMs` changes and the timer
  // restarts, the count therefore goes on correctly.
  useEffect(() => {
    // Rounds down: 2,950 ms shows 2. Ticks within the same second set the same number, which
    // causes no new render of the text.
    const timer = setInterval(() => setSeconds(Math.floor(lengthMs() / 1000)), LOOK_EVERY_MS);
    // Without this, the timer would go on after the recording has ended.
    return () => clearInterval(timer);
  }, [lengthMs]);
  return seconds;
}

interface ControlProps {
  label: string;
  icon: IconName;
  color?: string;
  onPress: () => void;
}

/**
 * The touch area grows by 10 above and below, from 44 to 64, but not sideways, where it would
 * overlap the next button.
 */
function Control({ label, icon, color = c.textSoft, onPress }: ControlProps) {
  return (
    <Touch
      role="button"
      aria-label={label}
      hitSlop={{ top: 10, bottom: 10 }}
      onPress={onPress}
      style={styles.control}
    >
      <Icon name={icon} size={22} color={color} />
    </Touch>
  );
}

/**
 * `text` takes the free width, which keeps deleting on the left and sending on the right.
 */
const styles = StyleSheet.create({
  dot: {
    alignSelf: 'center',
    width: 10,
    height: 10,
    marginLeft: 6,
    borderRadius: 5,
    backgroundColor: c.red,
  },
  still: { backgroundColor: c.muted },
  text: { flex: 1, alignSelf: 'center', marginLeft: 8, fontSize: 14, color: c.text },
  control: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
});
