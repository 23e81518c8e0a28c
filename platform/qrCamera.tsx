import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';
import type { QrCameraProps } from './types';

export function QrCamera({ torch, onReady, onCode, onFail }: QrCameraProps) {
  return (
    <CameraView
      facing="back"
      enableTorch={torch}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onCameraReady={onReady}
      onBarcodeScanned={({ data }) => onCode(data)}
      onMountError={onFail}
      style={StyleSheet.absoluteFill}
    />
  );
}
