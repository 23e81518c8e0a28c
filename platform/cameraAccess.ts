import { Camera } from 'expo-camera';
import type { CameraAccess } from './types';

export const cameraAccess = {
  get: (): Promise<CameraAccess> => Camera.getCameraPermissionsAsync(),
  request: (): Promise<CameraAccess> => Camera.requestCameraPermissionsAsync(),
};
