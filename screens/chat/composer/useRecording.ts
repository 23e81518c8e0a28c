import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { ensurePermission } from '@/member-frame/kit/permission';
import { dropCopy } from '@/platform/fileCopy';
import { microphoneAccess } from '@/platform/microphone';
import { startRecorder } from '@/platform/recorder';
import type { SoundRecorder } from '@/platform/types';
import { bvAlert } from '@/services/alert';
import type { Upload } from '@/services/chat/conversation';
import { messageOf } from '@/utils/failure';

/** A shorter press is a tap. */
const TAP_MS = 400;
const MIN_LENGTH_MS = 1_000;
/** For this long after "Send", a tap on the microphone may be the second half of a double tap. */
const AFTER_SEND_MS = 700;
/**
 * "Send voice note" does nothing for this long. It takes the microphone's place after a tap, so phone
 * browsers press it when the finger is lifted.
 */
const SEND_WAITS_MS = 500;

type Phase = 'idle' | 'held' | 'free' | 'paused';

/**
 * Records a voice note while the microphone is held, or hands-free after a tap. If the screen
 * closes during a recording, calls `onRecorded` with `shouldSend` false.
 */
export function useRecording(onRecorded: (note: Upload, shouldSend: boolean) => void) {
  const [phase, setPhase] = useState<Phase>('idle');
  const recorder = useRef<SoundRecorder>(undefined);
  const press = useRef({
    at: 0,
    isReleased: true,
    isTap: false,
    isTouch: false,
    isCut: false,
    isAfterSend: false,
  });
  const sentAt = useRef(-Infinity);
  const isStarting = useRef(false);
  const isMounted = useRef(false);
  const keepRecording = useEffectEvent(() => void stopRecording('keep'));
  // A layout effect, because it has to run before the button is removed: a browser then ends the
  // press, which would send the recording.
  useLayoutEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      keepRecording();
    };
  }, []);

  async function stopRecording(action: 'send' | 'keep' | 'delete' = 'send'): Promise<void> {
    const runningRecorder = recorder.current;
    if (!runningRecorder) return;
    recorder.current = undefined;
    const durationMs = runningRecorder.lengthMs();
    setPhase('idle');
    try {
      if (action === 'delete' || durationMs < MIN_LENGTH_MS) return await discard(runningRecorder);
      const uri = await runningRecorder.stop();
      if (!uri) return;
      const fileName = `voice-${Date.now()}.m4a`;
      const shouldSend = action === 'send' && !press.current.isCut;
      onRecorded({ uri, mimeType: 'audio/mp4', fileName, durationMs }, shouldSend);
    } catch (error) {
      bvAlert('Could not save the recording', messageOf(error));
    }
  }

  function finishPress(): void {
    if (press.current.isTap) setPhase('free');
    else void stopRecording();
  }

  async function startRecording(): Promise<void> {
    if (recorder.current || isStarting.current) return;
    isStarting.current = true;
    try {
      const newRecorder = await requestRecorder();
      if (!newRecorder) return;
      if (!isMounted.current) {
        await discard(newRecorder);
        return;
      }
      recorder.current = newRecorder;
      setPhase('held');
      if (press.current.isReleased) finishPress();
    } catch (error) {
      bvAlert('Could not start recording', messageOf(error));
    } finally {
      isStarting.current = false;
    }
  }

  function toggleRecordPause(): void {
    const runningRecorder = recorder.current;
    if (!runningRecorder) return;
    const isPaused = phase === 'paused';
    try {
      if (isPaused) runningRecorder.resume();
      else runningRecorder.pause();
      setPhase(isPaused ? 'free' : 'paused');
    } catch (error) {
      bvAlert('Could not pause', messageOf(error));
    }
  }

  function reportSend(): void {
    sentAt.current = performance.now();
  }

  function pressIn(event?: GestureResponderEvent): void {
    // Slow phones report a touch late.
    const downAt = event?.nativeEvent.timestamp ?? performance.now();
    const isAfterSend = downAt - sentAt.current < AFTER_SEND_MS;
    press.current = {
      at: Date.now(),
      isReleased: false,
      isTap: false,
      isTouch: true,
      isCut: false,
      isAfterSend,
    };
    if (!isAfterSend) void startRecording();
  }

  function pressOut(): void {
    press.current.isReleased = true;
    press.current.isTap = Date.now() - press.current.at < TAP_MS;
    if (recorder.current) finishPress();
  }

  const lengthMs = () => recorder.current?.lengthMs() ?? 0;

  return {
    phase,
    lengthMs,
    /** Call this when "Send" was pressed, as the microphone takes its place. */
    reportSend,
    pressIn,
    pressOut,
    /**
     * Android cancelled the touch, for example for an incoming call. Called right after `pressOut`.
     */
    pressCut() {
      press.current.isCut = !press.current.isTap;
    },
    /** A screen reader presses without touch events, so `pressIn` and `pressOut` weren't called. */
    tap() {
      const isTouch = press.current.isTouch;
      press.current.isTouch = false;
      if (isTouch) return;
      pressIn();
      pressOut();
      press.current.isTouch = false;
    },
    /** After a long press, `tap` isn't called. */
    longPress() {
      press.current.isTouch = false;
      if (press.current.isAfterSend) void startRecording();
    },
    sendRecording() {
      if (phase === 'free' && lengthMs() < SEND_WAITS_MS) return;
      reportSend();
      void stopRecording();
    },
    stopRecording,
    toggleRecordPause,
  };
}

async function discard(runningRecorder: SoundRecorder): Promise<void> {
  const uri = await runningRecorder.stop().catch(() => undefined);
  if (uri) await dropCopy(uri);
}

/**
 * Returns `undefined` if the member had to be asked for access first: their finger is no longer on
 * the button.
 */
async function requestRecorder(): Promise<SoundRecorder | undefined> {
  const reason = 'Brivano needs your microphone to record voice notes.';
  const request = { ...microphoneAccess, title: 'Microphone access', reason };
  const { granted, wasAsked } = await ensurePermission(request);
  return granted && !wasAsked ? startRecorder() : undefined;
}
