/** Browsers ask when a recording starts. */
export async function allowMicrophone(): Promise<boolean> {
  const permission = await navigator.permissions?.query({ name: 'microphone' });
  // A state of `prompt` counts as allowed, and so does undefined, which browsers without
  // `permissions` give.
  return permission?.state !== 'denied';
}

export const microphoneAccess = {
  get: async () => ({ granted: await allowMicrophone() }),
  request: async () => ({ granted: false, canAskAgain: false }),
};
