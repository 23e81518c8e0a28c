import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';
import type { CameraPreviewProps } from './types';

/** What the camera sees. Load it when it is first needed. */
export default function CameraPreview({ facing, onFail }: CameraPreviewProps) {
  return (
    <CameraView
      facing={facing}
      mirror={facing === 'front'}
      onMountError={onFail}
      style={StyleSheet.absoluteFill}
    />
  );
}
