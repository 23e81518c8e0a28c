import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { VideoViewProps } from './types';

/** Browsers send the session automatically, so the headers for phones aren't needed. */
export function VideoView({ ref, uri, loop, onStatus }: VideoViewProps) {
  const video = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({
    play: () => void video.current?.play().catch(() => undefined),
    pause: () => video.current?.pause(),
    seekTo: (seconds) => {
      if (video.current) video.current.currentTime = seconds;
    },
    setRate: (rate) => {
      if (video.current) video.current.playbackRate = rate;
    },
  }));
  const report = () => {
    const {
      currentTime = 0,
      duration = 0,
      paused = true,
      readyState = 0,
      error,
    } = video.current ?? {};
    onStatus({
      seconds: currentTime,
      duration: Number.isFinite(duration) ? duration : 0,
      playing: !paused,
      ready: readyState >= HTMLMediaElement.HAVE_METADATA,
      failed: Boolean(error),
    });
  };
  const reportFirst = useEffectEvent(report);
  // On a slow phone, the video may be ready before React listens to its events.
  useEffect(() => reportFirst(), []);
  return (
    // biome-ignore lint/a11y/useMediaCaption: lessons show a transcript under the video
    <video
      ref={video}
      src={uri}
      loop={loop}
      playsInline
      disablePictureInPicture
      preload="auto"
      onLoadedMetadata={report}
      onTimeUpdate={report}
      onPlay={report}
      onPause={report}
      onError={report}
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' }}
    />
  );
}
