import { useEffect, useRef, useState } from 'react';
import type { Id } from '../../../api/methods/row';
import { openSound, type Sound, type SoundStatus } from '../../../platform/sound';
import { bvAlert } from '../../../services/alert';
import { attachmentCopy } from '../../../services/attachments';
import { messageOf } from '../../../utils/failure';

interface VoiceNote {
  loading: boolean;
  playing: boolean;
  /** The current position, in milliseconds. */
  at: number;
  toggle: () => void;
}

/**
 * Plays one voice note. It is downloaded at the first tap, and stops when the component unmounts.
 */
export function useVoiceNote(id: Id): VoiceNote {
  const sound = useRef<Sound>(undefined);
  const isMounted = useRef(false);
  const [loading, setLoading] = useState(false);
  const [playing, setPlaying] = useState(false);
  const [at, setAt] = useState(0);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      sound.current?.release();
      sound.current = undefined;
    };
  }, []);

  /**
   * The phone may also pause the sound, for example for a call. Before the sound starts, `playing`
   * is false too, which is ignored.
   */
  const following = () => {
    let began = false;
    return (status: SoundStatus) => {
      if (status.finished) {
        began = false;
        setPlaying(false);
        setAt(0);
        // Without `pause`, the player would start playing again from the beginning.
        sound.current?.pause();
        sound.current?.toStart().catch(() => undefined);
        return;
      }
      setAt(status.ms);
      if (began) setPlaying(status.playing);
      began ||= status.playing;
    };
  };

  async function open(): Promise<void> {
    const newSound = await openSound(await attachmentCopy(id), following());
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
      open()
        .catch((error: unknown) => {
          if (isMounted.current) bvAlert('Could not play', messageOf(error));
        })
        .finally(() => setLoading(false));
      return;
    }
    if (playing) sound.current.pause();
    else sound.current.play();
    setPlaying(!playing);
  }
  return { loading, playing, at, toggle };
}
