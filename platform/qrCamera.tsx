/*
 * Fills its parent with the rear camera's picture and passes on the exact text of QR codes,
 * possibly the same one repeatedly while it stays in view.
 */
import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';
import { qrText } from './qrText';
import type { QrCameraProps } from './types';

export function QrCamera({ isTorchOn, onReady, onCode, onFail }: QrCameraProps) {
  return (
    <CameraView
      facing="back"
      enableTorch={isTorchOn}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onCameraReady={onReady}
      onBarcodeScanned={(code) => onCode(qrText(code))}
      onMountError={onFail}
      style={StyleSheet.absoluteFill}
    />
  );
}
