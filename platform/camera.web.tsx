/*
 * Gives the browser's camera picture the same default export as the phone's preview.
 */
import { CameraVideo } from './cameraVideo';
import type { CameraPreviewProps } from './types';

export default function CameraPreview(props: CameraPreviewProps) {
  return <CameraVideo {...props} />;
}
