import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { ensurePermission } from '../../../member-frame/kit/permission';
import { dropCopy } from '../../../platform/fileCopy';
import { microphoneAccess } from '../../../platform/microphone';
import { startRecorder } from '../../../platform/recorder';
import type { SoundRecorder } from '../../../platform/types';
import { bvAlert } from '../../../services/alert';
import type { Upload } from '../../../services/conversation';
import { messageOf } from '../../../utils/failure';

/** A shorter press is a tap. */
const TAP_MS = 400;
const SHORTEST_MS = 1_000;

type Phase = 'idle' | 'held' | 'free' | 'paused';

/**
 * Records a voice note while the microphone is held, or hands-free after a tap. If the screen
 * closes during a recording, calls `onRecorded` with `send` false.
 */
export function useRecording(onRecorded: (note: Upload, send: boolean) => void) {
  const [phase, setPhase] = useState<Phase>('idle');
  const recorder = useRef<SoundRecorder>(undefined);
  const press = useRef({ at: 0, released: true, tap: false, touched: false, cut: false });
  const starting = useRef(false);
  const open = useRef(false);
  const leave = useEffectEvent(() => void stopRecording('keep'));
  // A layout effect, because it has to run before the button is removed: a browser then ends the
  // press, which would send the recording.
  useLayoutEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
      leave();
    };
  }, []);

  async function stopRecording(then: 'send' | 'keep' | 'delete' = 'send'): Promise<void> {
    const running = recorder.current;
    if (!running) return;
    recorder.current = undefined;
    const durationMs = running.lengthMs();
    setPhase('idle');
    try {
      if (then === 'delete' || durationMs < SHORTEST_MS) return await discard(running);
      const uri = await running.stop();
      if (!uri) return;
      const fileName = `voice-${Date.now()}.m4a`;
      const isWanted = then === 'send' && !press.current.cut;
      onRecorded({ uri, mimeType: 'audio/mp4', fileName, durationMs }, isWanted);
    } catch (error) {
      bvAlert('Could not save the recording', messageOf(error));
    }
  }

  function settle(): void {
    if (press.current.tap) setPhase('free');
    else void stopRecording();
  }

  async function startRecording(): Promise<void> {
    if (recorder.current || starting.current) return;
    starting.current = true;
    try {
      const started = await record();
      if (!started) return;
      if (!open.current) {
        await discard(started);
        return;
      }
      recorder.current = started;
      setPhase('held');
      if (press.current.released) settle();
    } catch (error) {
      bvAlert('Could not start recording', messageOf(error));
    } finally {
      starting.current = false;
    }
  }

  function toggleRecordPause(): void {
    const running = recorder.current;
    if (!running) return;
    const isPaused = phase === 'paused';
    try {
      if (isPaused) running.resume();
      else running.pause();
      setPhase(isPaused ? 'free' : 'paused');
    } catch (error) {
      bvAlert('Could not pause', messageOf(error));
    }
  }

  function pressIn(): void {
    press.current = { at: Date.now(), released: false, tap: false, touched: true, cut: false };
    void startRecording();
  }

  function pressOut(): void {
    press.current.released = true;
    press.current.tap = Date.now() - press.current.at < TAP_MS;
    if (recorder.current) settle();
  }

  return {
    phase,
    lengthMs: () => recorder.current?.lengthMs() ?? 0,
    pressIn,
    pressOut,
    /**
     * Android cancelled the touch, for example for an incoming call. Called right after `pressOut`.
     */
    pressCut() {
      press.current.cut = !press.current.tap;
    },
    /** A screen reader presses without touch events, so `pressIn` and `pressOut` weren't called. */
    tap() {
      const isTouch = press.current.touched;
      press.current.touched = false;
      if (isTouch) return;
      pressIn();
      pressOut();
      press.current.touched = false;
    },
    stopRecording,
    toggleRecordPause,
  };
}

async function discard(running: SoundRecorder): Promise<void> {
  const uri = await running.stop().catch(() => undefined);
  if (uri) await dropCopy(uri);
}

/**
 * Returns `undefined` if the member had to be asked for access first: their finger is no longer on
 * the button.
 */
async function record(): Promise<SoundRecorder | undefined> {
  const why = 'Brivano needs your microphone to record voice notes.';
  const request = { ...microphoneAccess, title: 'Microphone access', why };
  const { granted, prompted } = await ensurePermission(request);
  return granted && !prompted ? startRecorder() : undefined;
}
