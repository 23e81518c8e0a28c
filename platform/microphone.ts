/** Whether the app may record sound; asks the member where that is still open. */
export async function allowMicrophone(): Promise<boolean> {
  const { requestRecordingPermissionsAsync } = await import('expo-audio');
  return (await requestRecordingPermissionsAsync()).granted;
}
