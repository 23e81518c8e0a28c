/** Browsers download the file instead. */
export async function shareFile(
  name: string,
  base64: string,
  mimeType: string,
  _title: string,
): Promise<string | undefined> {
  // `atob` returns one character per byte, so each code fits into 0 to 255.
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([bytes], { type: mimeType }));
  link.download = name;
  link.click();
  // The browser may still need the address after `click` returns.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return undefined;
}
