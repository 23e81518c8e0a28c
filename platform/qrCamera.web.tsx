import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { CameraVideo } from './cameraVideo';
import { qrTextIn } from './qrDetector';
import type { QrCameraProps } from './types';

/** Leaves a slow phone some time for other work between two scans. */
const PAUSE_MS = 200;

export function QrCamera({ torch, onReady, onCode, onFail }: QrCameraProps) {
  const view = useRef<HTMLVideoElement>(null);
  const [playing, setPlaying] = useState(false);
  const callOnCode = useEffectEvent(onCode);

  useEffect(() => {
    if (!playing) return;
    let timer: ReturnType<typeof setTimeout>;
    let isOpen = true;
    const scan = async () => {
      const text = view.current && (await qrTextIn(view.current).catch(() => undefined));
      if (!isOpen) return;
      if (text) callOnCode(text);
      timer = setTimeout(scan, PAUSE_MS);
    };
    void scan();
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [playing]);

  useEffect(() => {
    if (playing) light(view.current, torch);
  }, [playing, torch]);

  const play = () => {
    setPlaying(true);
    onReady();
  };
  return <CameraVideo ref={view} facing="back" onPlaying={play} onFail={onFail} />;
}

/** Only some phones let a page switch on the torch. */
function light(video: HTMLVideoElement | null, isTorchOn: boolean): void {
  const stream = video?.srcObject;
  const [track] = stream instanceof MediaStream ? stream.getVideoTracks() : [];
  const constraints = { advanced: [{ torch: isTorchOn } as MediaTrackConstraintSet] };
  track?.applyConstraints(constraints).catch(() => undefined);
}
