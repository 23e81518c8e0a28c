import { askPermission } from './askPermission';
import type { DeviceAccess } from './types';

/** Returns whether the app may record sound. Asks the member if they haven't decided yet. */
export async function allowMicrophone(): Promise<boolean> {
  const { requestRecordingPermissionsAsync } = await import('expo-audio');
  return (await requestRecordingPermissionsAsync()).granted;
}

export const microphoneAccess = {
  async get(): Promise<DeviceAccess> {
    return (await import('expo-audio')).getRecordingPermissionsAsync();
  },
  async request(): Promise<DeviceAccess> {
    const { requestRecordingPermissionsAsync } = await import('expo-audio');
    return askPermission(microphoneAccess.get, requestRecordingPermissionsAsync);
  },
};
