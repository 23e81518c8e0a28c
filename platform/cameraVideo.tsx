/*
 * Opens a camera stream in an effect and plays it in a muted video element, which a parent can
 * reach through `ref`. When `facing` changes, the old stream is stopped and another one is
 * requested; when the component goes away, its stream is stopped too.
 */
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { CameraPreviewProps } from './types';

interface CameraVideoProps extends CameraPreviewProps {
  ref?: Ref<HTMLVideoElement>;
  onPlaying?: () => void;
}

/**
 * Shows the camera's picture in the browser, which asks for the permission when this first opens.
 */
export function CameraVideo({ ref, facing, onPlaying, onFail }: CameraVideoProps) {
  const view = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => view.current as HTMLVideoElement);
  const handleFailure = useEffectEvent(onFail);
  useEffect(() => {
    let stream: MediaStream | undefined;
    let isClosed = false;
    const closeCamera = () => {
      for (const track of stream?.getTracks() ?? []) track.stop();
    };
    const facingMode = facing === 'front' ? 'user' : 'environment';
    openCamera({ facingMode }).then(
      (newStream) => {
        stream = newStream;
        // The member may answer the permission question after the cleanup has run. There was no
        // stream to stop then, so a late one is stopped here, or the camera would stay on.
        if (isClosed) closeCamera();
        else if (view.current) view.current.srcObject = stream;
      },
      () => {
        if (!isClosed) handleFailure();
      },
    );
    return () => {
      isClosed = true;
      closeCamera();
    };
  }, [facing]);
  // Mirrors only what is shown: frames that a parent copies from the element aren't flipped.
  const transform = facing === 'front' ? 'scaleX(-1)' : undefined;
  return (
    <video
      ref={view}
      autoPlay
      muted
      playsInline
      onPlaying={onPlaying}
      style={{ width: '100%', height: '100%', objectFit: 'cover', transform }}
    />
  );
}

/** Also rejects on pages without HTTPS, where `mediaDevices` is undefined. */
async function openCamera(video: MediaTrackConstraints): Promise<MediaStream> {
  return navigator.mediaDevices.getUserMedia({ video });
}
