/**
 * Ends an object URL, so that the browser can free its file.
 */
export async function dropCopy(uri: string): Promise<void> {
  URL.revokeObjectURL(uri);
}
