/*
 * Shows the camera's video and looks for QR codes in it once it plays. Scans never overlap: the
 * next one is planned only when the last has ended. The torch also waits for the video, as it is
 * switched through its stream.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { CameraVideo } from './cameraVideo';
import { qrTextIn } from './qrDetector';
import type { QrCameraProps } from './types';

/** Leaves a slow phone some time for other work between two scans. */
const PAUSE_MS = 200;

export function QrCamera({ isTorchOn, onReady, onCode, onFail }: QrCameraProps) {
  const view = useRef<HTMLVideoElement>(null);
  const [isPlaying, setPlaying] = useState(false);
  // Calls the latest `onCode` without restarting the scans whenever the parent renders.
  const handleCode = useEffectEvent(onCode);

  useEffect(() => {
    if (!isPlaying) return;
    let timer: ReturnType<typeof setTimeout>;
    let isOpen = true;
    const scan = async () => {
      // A failed scan counts as no code, so the scans go on.
      const text = view.current && (await qrTextIn(view.current).catch(() => undefined));
      // Clearing the timer can't stop a scan that is already running. Without this, it would
      // report a code and plan another scan after the cleanup.
      if (!isOpen) return;
      if (text) handleCode(text);
      timer = setTimeout(scan, PAUSE_MS);
    };
    void scan();
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [isPlaying]);

  useEffect(() => {
    if (isPlaying) switchTorch(view.current, isTorchOn);
  }, [isPlaying, isTorchOn]);

  const handlePlaying = () => {
    setPlaying(true);
    onReady();
  };
  return <CameraVideo ref={view} facing="back" onPlaying={handlePlaying} onFail={onFail} />;
}

/** Only some phones let a page switch on the torch. */
function switchTorch(video: HTMLVideoElement | null, isTorchOn: boolean): void {
  const stream = video?.srcObject;
  const [track] = stream instanceof MediaStream ? stream.getVideoTracks() : [];
  const constraints = { advanced: [{ torch: isTorchOn } as MediaTrackConstraintSet] };
  track?.applyConstraints(constraints).catch(() => undefined);
}
