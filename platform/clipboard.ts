/** Copies a text to the clipboard. Throws if the phone or the browser refuses. */
export async function copyToClipboard(text: string): Promise<void> {
  const { setStringAsync } = await import('expo-clipboard');
  if (!(await setStringAsync(text))) throw new Error('The clipboard refused.');
}
