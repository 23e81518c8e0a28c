import type { DeviceAccess } from './types';

const stateOf = (state: PermissionState): DeviceAccess => ({
  granted: state === 'granted',
  canAskAgain: state === 'prompt',
});

export const cameraAccess = {
  /** Some browsers don't report the permission, but ask when the camera opens. */
  async get(): Promise<DeviceAccess> {
    // Pages without HTTPS can't use a camera.
    if (!navigator.mediaDevices) return stateOf('denied');
    try {
      return stateOf((await navigator.permissions.query({ name: 'camera' })).state);
    } catch {
      return stateOf('prompt');
    }
  },

  async request(): Promise<DeviceAccess> {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'environment' },
      });
      for (const track of stream.getTracks()) track.stop();
      return stateOf('granted');
    } catch {
      const access = await this.get();
      return { ...access, granted: false };
    }
  },
};
