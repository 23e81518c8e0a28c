/**
 * Copies a text to the clipboard. Throws if the browser refuses. Browsers only allow this for a
 * moment after a tap, so nothing may be loaded first.
 */
export async function copyToClipboard(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    if (!copyFromField(text)) throw new Error('The clipboard refused.');
  }
}

/** For browsers without `navigator.clipboard`, which needs an encrypted page. */
function copyFromField(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.readOnly = true;
  // A layer takes back the focus from everything outside.
  const layer = [...document.querySelectorAll('[aria-modal=true]')].at(-1);
  (layer ?? document.body).append(field);
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  return isCopied;
}
