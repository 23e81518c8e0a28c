import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';
import type { CameraPreviewProps } from './types';

/** Shows what the camera sees. Import this when it is first needed, not before. */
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
