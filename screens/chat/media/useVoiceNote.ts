import { useEffect, useRef, useState } from 'react';
import type { Id } from '@/api/methods/route';
import { openSound, type Sound, type SoundStatus } from '@/platform/sound';
import { bvAlert } from '@/services/alert';
import { loadAttachment } from '@/services/chat/attachments';
import { messageOf } from '@/utils/failure';

interface VoiceNote {
  loading: boolean;
  isPlaying: boolean;
  /** The current position, in milliseconds. */
  positionMs: number;
  toggle: () => void;
}

/**
 * Plays one voice note. It is downloaded at the first tap, and stops when the component unmounts.
 */
export function useVoiceNote(id: Id): VoiceNote {
  const sound = useRef<Sound>(undefined);
  const isMounted = useRef(false);
  const [loading, setLoading] = useState(false);
  const [isPlaying, setPlaying] = useState(false);
  const [positionMs, setPositionMs] = useState(0);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      sound.current?.release();
      sound.current = undefined;
    };
  }, []);

  /**
   * The phone may also pause the sound, for example for a call. Before the sound starts,
   * `isPlaying` is false too, which is ignored.
   */
  const createStatusHandler = () => {
    let hasBegun = false;
    return (status: SoundStatus) => {
      if (status.finished) {
        hasBegun = false;
        setPlaying(false);
        setPositionMs(0);
        // Without `pause`, the player would start playing again from the beginning.
        sound.current?.pause();
        sound.current?.rewind().catch(() => undefined);
        return;
      }
      setPositionMs(status.positionMs);
      if (hasBegun) setPlaying(status.playing);
      hasBegun ||= status.playing;
    };
  };

  function onFail(): void {
    sound.current?.release();
    sound.current = undefined;
    setPlaying(false);
    bvAlert('Could not play', 'This voice note could not be played on this device.');
  }

  async function startPlaying(): Promise<void> {
    const newSound = await openSound(await loadAttachment(id), createStatusHandler(), onFail);
    if (!isMounted.current) {
      newSound.release();
      return;
    }
    sound.current = newSound;
    newSound.play();
    setPlaying(true);
  }

  function toggle(): void {
    if (loading) return;
    if (!sound.current) {
      setLoading(true);
      startPlaying()
        .catch((error: unknown) => {
          if (isMounted.current) bvAlert('Could not play', messageOf(error));
        })
        .finally(() => setLoading(false));
      return;
    }
    if (isPlaying) sound.current.pause();
    else sound.current.play();
    setPlaying(!isPlaying);
  }
  return { loading, isPlaying, positionMs, toggle };
}
