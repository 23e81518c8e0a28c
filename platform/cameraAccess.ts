/*
 * Reads and requests the camera permission. A request goes through `askPermission`, which calls
 * `get` first to learn whether the phone could still ask.
 */
import { Camera } from 'expo-camera';
import { askPermission } from './askPermission';
import type { DeviceAccess } from './types';

export const cameraAccess = {
  get: (): Promise<DeviceAccess> => Camera.getCameraPermissionsAsync(),
  request: () => askPermission(cameraAccess.get, Camera.requestCameraPermissionsAsync),
};
