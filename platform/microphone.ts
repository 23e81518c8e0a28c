/** Returns whether the app may record sound. Asks the member if they haven't decided yet. */
export async function allowMicrophone(): Promise<boolean> {
  const { requestRecordingPermissionsAsync } = await import('expo-audio');
  return (await requestRecordingPermissionsAsync()).granted;
}

export const microphoneAccess = {
  get: async () => (await import('expo-audio')).getRecordingPermissionsAsync(),
  request: async () => (await import('expo-audio')).requestRecordingPermissionsAsync(),
};
